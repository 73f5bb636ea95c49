import type { Page } from '@playwright/test';

import type { Office } from '@backoffice/server/office';
import { batchesOf, left, stockOf } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';
import { inUnits } from '@backoffice/world/report';

import { toCurrency } from '../src/core/format/money';
import { expectLine, expectSame, openFromHome, takeShift } from './day';
import { amountIn, button, expect, open, scan, screen, signedIn, test } from './office';
import { choose, receipt, till } from './payment';
import { enter, idle, say, takeForVerification } from './purchasing';

const paracetamol = '8991234000001';

const press = (page: Page, name: string) => button(page, name).click();
const pay = (page: Page) => screen(page, till).getByRole('button', { name: /^Bayar / });

const leaveReceipt = (page: Page) => screen(page, receipt).getByRole('button', { name: 'Batal' }).click();

async function buyOnCredit(page: Page, office: Office, number: string) {
  await open(page, 'Home', { screen: 'menuPembelianObat' });
  await idle(page);
  await enter(page, office, number, { credit: true });
  await press(page, 'AJUKAN VERIFIKASI');
  await say(page, 'YA');
  await say(page, 'OK');
  await idle(page);
  await takeForVerification(page, number);
  await press(page, 'PROSES VERIFIKASI');
  await say(page, 'YA');
  await say(page, 'OK');
}

/** An item, and a mixture that holds it as well. */
async function sellPrescription(page: Page): Promise<number> {
  const [prescription, mixture] = [screen(page, 'menuDetailResep'), screen(page, 'menuDetailRacikan')];
  await press(page, 'Resep');
  await prescription.getByRole('button', { name: 'Cari Obat' }).click();
  const search = screen(page, 'menuSearchObat');
  await search.getByRole('textbox', { name: /^Cari/ }).click();
  await scan(page, paracetamol);
  await search.getByRole('button', { name: 'Keranjang' }).click();
  await prescription.getByRole('button', { name: 'Racikan' }).click();
  await mixture.getByRole('button', { name: 'Cari', exact: true }).click();
  await screen(page, 'menuSearchRacikan').getByRole('textbox', { name: /^Cari/ }).click();
  await scan(page, 'RCK002');
  for (const cart of [mixture, prescription]) {
    await cart.getByRole('button', { name: /^Simpan/ }).click();
    await press(page, 'Ya');
  }
  const total = Number((await pay(page).getAttribute('aria-label'))!.match(/[\d.]+/)![0].replace('.', ''));
  await pay(page).click();
  await press(page, '50.000');
  await press(page, 'TUNAI');
  await press(page, 'Ya');
  await leaveReceipt(page);
  return total;
}

async function scanOne(page: Page) {
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.getByRole('textbox', { name: 'Cari Data Obat' }).click();
  await scan(page, paracetamol);
  // at its new price
  await expect(pay(page)).toHaveAccessibleName('Bayar 5.200, 1 Item');
}

async function payBy(page: Page, method: string) {
  await pay(page).click();
  await press(page, 'NON TUNAI');
  await choose(page, method);
  await press(page, 'Bayar');
  await press(page, 'Ya');
}

test('a pharmacy from the opening of the shift to its end', async ({ page: cashier, office, another }) => {
  const books = booksAt(office.world, '101');
  const [buyer, owner] = [await another('wahyu.nugroho'), await another('budi')];
  await signedIn(cashier, office, 'siti');

  /** The cashier's search and the owner's report tell the same stock. */
  const expectStock = async () => {
    const stock = `${toCurrency(stockOf(books, 1, 1) / 10, 2)} Strip`;
    await open(cashier, 'Home', { screen: 'menuSearchObat' });
    for (const [place, hint] of [
      [screen(cashier, 'menuSearchObat'), /^Cari/],
      [await openFromHome(owner, 'menuLapStokObat'), 'Kode Obat / Nama Obat'],
    ] as const) {
      await place.getByRole('textbox', { name: hint }).fill('PCT500');
      await place.getByRole('textbox', { name: hint }).press('Enter');
      await expect(place.getByText(stock)).toBeVisible();
    }
    await cashier.keyboard.press('Escape');
  };

  await takeShift(cashier);
  await buyOnCredit(buyer, office, 'INV-1');
  const cash = await sellPrescription(cashier);

  await scanOne(cashier);
  await payBy(cashier, 'QRIS');
  await expect(cashier.getByRole('dialog', { name: 'QRIS' })).toBeVisible();
  office.do('pay-qris');
  await leaveReceipt(cashier);

  await scanOne(cashier);
  await press(cashier, 'Pilih Pelanggan');
  await press(cashier, 'Pilih Andi Wijaya');
  await cashier.keyboard.press('Escape');
  office.do('incoming-order', { a: '101', key: 'PSR-1', items: { 1: 2 } });
  await cashier.getByRole('dialog', { name: 'Order Online' }).getByRole('button', { name: 'Terima' }).click();
  await press(cashier, 'SAYA SETUJU');
  await expect(cashier.getByRole('dialog')).toHaveCount(0);
  await payBy(cashier, 'PIUTANG');
  await press(cashier, 'Ya');
  await leaveReceipt(cashier);
  await expectStock();
  for (const step of ['ready to be delivered', 'on its way', 'delivered']) office.do('order-step', { a: '101', key: 'PSR-1', step });

  // one tablet is missing on the shelf
  const shelf = batchesOf(books, { obatid: 1, gudid: 1 }).filter((batch) => left(batch));
  shelf.sort((one, other) => (one.expired < other.expired ? -1 : 1));
  const found = shelf.flatMap((batch, at) => {
    const { stok1, stok2, stok3 } = inUnits(books.items.get(1)!, left(batch) - (at ? 0 : 1), true);
    return [stok1, stok2, stok3].map(String);
  });
  await open(buyer, 'Home', { screen: 'menuStokopnamebatch' });
  await buyer.getByRole('dialog').getByText('Gudang Utama').click();
  await buyer.getByText('Tampilkan Stok Batch 0').click();
  await buyer.getByLabel('Ketik Barcode / Nama Obat').click();
  await scan(buyer, paracetamol);
  await expect(buyer.getByLabel(/^Stok Nyata /)).toHaveCount(found.length);
  await buyer
    .getByLabel(/^Stok Nyata /)
    .first()
    .focus();
  await scan(buyer, ...found);
  await press(buyer, 'Proses');
  await expect(buyer.getByText('Stok opname berhasil disimpan')).toBeVisible();
  await expectStock();

  // the owner is at the other branch
  await owner.reload();
  await expectSame(owner, 'Home', { 'Penjualan Kasir': ['menuLapPenjualan', 'Grand Total'] });
  await expectSame(owner, 'Keuangan', {
    'Total Aset': ['menuLapKeuanganNeraca', 'TOTAL AKTIVA'],
    'Total Cash': ['menuLapKeuanganNeraca', 'Total Kas dan Bank'],
    'Total Pasiva': ['menuLapKeuanganNeraca', 'Total Hutang'],
    'Total Pendapatan': ['menuLapKeuanganLabaRugi', 'Total Pemasukan'],
    'Laba Rugi': ['menuLapKeuanganLabaRugi', 'Laba Bersih'],
    'Hutang Obat Jatuh Tempo': ['menuLapHutang', 'Total Kekurangan'],
    'Piutang Apotek Jatuh Tempo': ['menuLapPiutang', 'Total Kekurangan'],
  });
  await expectSame(owner, 'Obat', { 'Obat Hilang': ['menuLapStokOpname', 'Total HPP :'] });
  const worth = await amountIn(owner.getByText('Nilai Stok Obat').locator('../..'));
  await openFromHome(owner, 'menuLapKeuanganNeraca');
  await expectLine(owner, 'menuLapKeuanganNeraca', 'Persediaan Obat', worth);

  await open(cashier, 'Home', { screen: 'menuGantishift' });
  await cashier.getByLabel('Saldo Kasir').fill(String(100_000 + cash));
  await press(cashier, 'Proses');
  await press(cashier, 'Ya');
  await expect(cashier.getByLabel('Selisih Saldo')).toHaveValue('0,00');
});
