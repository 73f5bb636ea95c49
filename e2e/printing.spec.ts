import type { Office } from '@backoffice/server/office';
import { booksAt } from '@backoffice/world/outlets';
import { post } from '@backoffice/world/writer';

import { expect, open, screen, signedIn, test } from './office';

const preview = (pjid: number) => ['Home', { screen: 'menuTransPenjObatbatchV2Preview', params: { pjid } }] as const;

/** 47,000 paid with a note of 100,000. */
function sell({ world }: Office): number {
  const cart = [
    { obatnama: 'Paracetamol 500 mg', sonama: 'strip', pjjumlah: 2, pjharga: 23_500, pjtotal: 47_000, hrgid: 1, flax: 'obat1' },
  ];
  const more = { till: { model: { pjjenis: 'tunai', pjtunai: '100000' }, cart } };
  const paper = { kind: 'sale' as const, state: 'booked' as const, no: 'PJ-1', at: world.now, uid: 1, lines: [], total: 47_000, more };
  return post(booksAt(world, '101'), paper, [{ akid: 1, amount: 47_000, method: 'tunai' }]).id;
}

test('a saved sale is looked at, a printer chosen, and the receipt printed', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  office.trouble({ match: 'StrukPenjualan', does: 'lost' });
  await open(page, 'Home', { screen: 'menuTransPenjualanObat' });
  await open(page, ...preview(sell(office)));
  const receipt = screen(page, 'menuTransPenjObatbatchV2Preview');
  await expect(receipt.getByText('Gagal mengambil data struk')).toBeVisible();
  await receipt.getByText('Reload').click();
  await expect(receipt.getByText('53,000.00')).toBeVisible();
  await receipt.getByText('Cetak').click();

  const printers = screen(page, 'menuTransPenjObatbatchV2Cetak');
  await expect(printers.getByText('Bluetooth (Aktif)')).toBeVisible();
  await printers.getByLabel('Pilih Headset').click();
  await expect(page.getByText('Gagal menghubungkan dengan printer Headset.')).toBeVisible();
  await page.getByText('Tidak', { exact: true }).click();

  await printers.getByPlaceholder('Cari Perangkat yang Tersambung').fill('rpp');
  await expect(printers.getByText('Headset')).toBeHidden();
  await printers.getByLabel('Pilih RPP02N').click();
  await expect(page.getByText('Cetak struk menggunakan RPP02N ?')).toBeVisible();
  await page.getByText('Ya', { exact: true }).click();
  const paper = page.getByLabel('Struk tercetak');
  await expect(paper).toContainText('Kembalian    :        53,000.00');
  await page.getByText('Sobek struk').click();
  await expect(paper).toBeHidden();

  await printers.getByLabel('Bluetooth', { exact: true }).click();
  await expect(printers.getByText('Bluetooth (Tidak Aktif)')).toBeVisible();
  await expect(printers.getByText('RPP02N')).toBeHidden();
  await printers.getByLabel('Kembali').click();
  await expect(screen(page, 'menuTransPenjualanObat')).toBeVisible();
  // the sale screen that was there, not a second one above it
  const state = await page.evaluate(() => JSON.stringify(ravika.getRootState()));
  expect(state.match(/"name":"menuTransPenjualanObat"/g)).toHaveLength(1);
});

test('whoever prints a receipt that lay over another one goes back to that', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuTransPenjualanObat' });
  const pjid = sell(office);
  await open(page, ...preview(pjid));
  await expect(screen(page, 'menuTransPenjObatbatchV2Preview').getByText('53,000.00')).toBeVisible();
  await page.evaluate((params) => ravika.dispatch({ type: 'PUSH', payload: { name: 'menuTransPenjObatbatchV2Preview', params } }), {
    pjid,
  });
  await screen(page, 'menuTransPenjObatbatchV2Preview').getByText('Cetak').click();
  await screen(page, 'menuTransPenjObatbatchV2Cetak').getByLabel('Kembali').click();
  await expect(screen(page, 'menuTransPenjObatbatchV2Preview').getByText('53,000.00')).toBeVisible();
});
