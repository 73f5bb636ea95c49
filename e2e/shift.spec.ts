import type { Office } from '@backoffice/server/office';
import { plus } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';
import { openShift } from '@backoffice/world/shifts';
import { pay, post } from '@backoffice/world/writer';

import { fillCart } from './cart';
import { expect, open, press, scan, screen, signedIn, test } from './office';

const till = 'menuTransPenjualanObat';
const offline = 'Network request failed, Periksa versi aplikasi dan koneksi internet Anda!';

/** What else the pharmacy does while a shift is open: a debt is paid, goods are brought back. */
function trade({ world }: Office, shfid: number, { paid, returned }: { paid: number; returned: number }) {
  const books = booksAt(world, '101');
  const how = { akid: 1, method: 'tunai' as const, shfid };
  const sold = { obatid: 3, sodid: 30, qty: 10, base: 10, price: returned, total: returned * 10 };
  const paper = { state: 'booked' as const, no: 'PJ-1', at: world.now, uid: 1, party: 1 };
  const debt = post(books, { ...paper, kind: 'sale', lines: [sold], total: sold.total, due: plus(world.today, 30) });
  pay(books, debt.id, { ...how, amount: paid }, world.now);
  const back = { ...sold, qty: 1, base: 1, total: returned };
  post(books, { ...paper, kind: 'sale-return', of: debt.id, lines: [back], total: returned }, [{ ...how, amount: returned }]);
}

test('a cashier opens a shift from the till, sells, counts the cash and hands over', async ({ page, office }) => {
  await signedIn(page, office, 'siti');
  await open(page, 'Home', { screen: till });
  await page.getByRole('button', { name: 'Buka Shift' }).click();
  const shift = screen(page, 'menuGantishift');
  await expect(shift.getByLabel('User Aktif')).toHaveValue('siti(Siti Aminah)');
  await shift.getByRole('button', { name: 'Pilih Shift: Pagi' }).click();
  await shift.getByRole('button', { name: 'Siang' }).click();
  await shift.getByLabel('Saldo Awal').pressSequentially('200000');
  await expect(shift.getByLabel('Saldo Awal')).toHaveValue('200.000');
  office.trouble({ match: 'postBukaShift', does: 'lost' });
  await shift.getByRole('button', { name: 'Simpan' }).click();
  await expect(page.getByText(offline)).toBeVisible();
  await shift.getByRole('button', { name: 'Simpan' }).click();

  await expect(screen(page, till)).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  const { shfid, shfkode } = openShift(booksAt(office.world, '101'), 2)!;
  await expect(page.getByText(shfkode)).toBeVisible();
  expect(office.bodies('postBukaShift')[1].variables.input.data).toEqual({ jadsid: 'Siang', shfawal: 200000, namalengkap: 'siti' });

  await fillCart(page, office, { PCTSIR: 1, SLPKLT: 2 });
  await page.getByRole('button', { name: 'Bayar 47.500' }).click();
  await press(page, '50.000');
  await page.getByText('TUNAI', { exact: true }).click();
  await press(page, 'Ya');
  await expect(screen(page, 'menuTransPenjObatbatchV2Preview')).toBeVisible();
  trade(office, shfid, { paid: 100000, returned: 20000 });

  await open(page, 'Home', { screen: 'menuGantishift' });
  await shift.getByRole('button', { name: 'Proses' }).click();
  await expect(page.getByText('Saldo kasir belum diisi !')).toBeVisible();
  await press(page, 'OK');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await shift.getByLabel('Saldo Kasir').fill('330000');
  await page.waitForTimeout(600);
  await scan(page, '8991234000001');
  await expect(shift.getByLabel('Saldo Kasir')).toHaveValue('330.000');
  await shift.getByRole('button', { name: 'Proses' }).click();
  await press(page, 'Ya');

  for (const [label, value] of [
    ['Saldo Awal', '200.000'],
    ['Hasil Penjualan Apotek', '47.500'],
    ['Pembayaran Piutang Apotek', '100.000'],
    ['Total Pendapatan', '147.500'],
    ['Total Pengeluaran', '20.000'],
    ['Saldo Akhir', '327.500'],
    ['Saldo Kasir', '330.000'],
    ['Selisih Saldo', '2.500,00'],
  ] as const) {
    await expect(shift.getByLabel(label)).toHaveValue(value);
  }
  expect(openShift(booksAt(office.world, '101'), 2)).toBeUndefined();

  // the phone's back button hands over as well
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.keyboard.press('Escape');
  await expect(page.getByText('Nama tidak boleh kosong !')).toBeVisible();
  await press(page, 'OK');
  await shift.getByLabel('Nama').fill('Ani');
  office.trouble({ match: 'postTutupShift', does: 'answer-lost' });
  await shift.getByRole('button', { name: 'Proses' }).click();
  await expect(page.getByText('Apakah anda yakin tidak mengisi catatan tutup shift ?')).toBeVisible();
  await press(page, 'Ya');
  await expect(page.getByText(offline)).toBeVisible();
  await expect(shift.getByRole('button', { name: 'Cetak Rekap' })).toBeHidden();
  // whoever has no network can leave
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.keyboard.press('Escape');
  await expect(page.getByText('Apakah anda yakin keluar dari menu Shift ?')).toBeVisible();
  await press(page, 'TIDAK');

  await shift.getByRole('button', { name: 'Di Serahkan Kepada Bukan User' }).click();
  const successors = page.getByRole('dialog', { name: 'Di Serahkan Kepada' });
  // a window that has just opened doesn't close unread
  await successors.getByRole('radio', { name: 'budi' }).click({ trial: true });
  await page.keyboard.press('Escape');
  await expect(successors).toHaveCount(0);
  await shift.getByRole('button', { name: 'Di Serahkan Kepada Bukan User' }).click();
  await successors.getByRole('radio', { name: 'budi' }).click();
  await shift.getByLabel('Catatan').fill('Lebih uang kembalian.');
  await shift.getByRole('button', { name: 'Proses' }).click();
  await expect(page.getByText('Apakah anda yakin data tutup shift sudah sesuai ?')).toBeVisible();
  await press(page, 'Ya');
  await shift.getByRole('button', { name: 'Cetak Rekap' }).click();
  const totals = { shfid, saldokasir: 330000, hslpenjualan: 47500, rtrpenjualan: 20000, pmbpiutang: 100000 };
  expect(office.bodies('postTutupShift').map((body) => body.variables.input.data)).toEqual([
    { ...totals, shfnote: '', shfuid: null, shfuser: null, updateuseronly: 0 },
    { ...totals, shfnote: '', shfuid: null, shfuser: 'Ani', updateuseronly: 1 },
    { ...totals, shfnote: 'Lebih uang kembalian.', shfuid: 1, shfuser: null, updateuseronly: 1 },
  ]);

  await press(page, 'Cetak');
  await press(page, 'RPP02N');
  await press(page, 'Ya');
  const paper = page.getByLabel('Struk tercetak');
  await expect(paper).toContainText('327.500,00');
  await expect(paper).toContainText('Lebih uang kembalian.');
  await press(page, 'Sobek struk');
  await press(page, 'Tutup');
  await shift.getByRole('button', { name: 'Kembali' }).last().click();
  await expect(page.getByText('Apakah anda yakin keluar dari menu Shift ?', { exact: true })).toBeVisible();
  await press(page, 'YA');
  await expect(screen(page, 'screenDashboard')).toBeVisible();
});

test('a refused opening says why', async ({ page, office }) => {
  const message = 'Anda masih memiliki shift yang belum ditutup.';
  await signedIn(page, office, 'siti');
  await open(page, 'Home', { screen: 'menuGantishift' });
  office.trouble({ match: 'postBukaShift', does: 'answer', body: { data: { postBukaShift: { status: 0, message, kode: '' } } } });
  await press(page, 'Simpan');
  await expect(page.getByText(message)).toBeVisible();
  await press(page, 'OK');
  await expect(screen(page, 'screenDashboard')).toBeVisible();
});

test('a shift stays open until its totals are known; then the count can be sent again, also that of an empty drawer', async ({
  page,
  office,
}) => {
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuGantishift' });
  await page.getByLabel('Saldo Kasir').fill('0');
  office.trouble({ match: 'getKeuangan', does: 'lost' });
  await press(page, 'Proses');
  await press(page, 'Ya');
  await expect(page.getByText('Terjadi kesalahan saat memuat menu atau koneksi tidak stabil.')).toBeVisible();
  await press(page, 'OK');
  expect(office.bodies('postTutupShift')).toEqual([]);
  await press(page, 'Proses');
  await press(page, 'Ya');
  await expect(page.getByLabel('Selisih Saldo')).toHaveValue('-200.000,00');
});

test('a sale that waits on this phone is named before its user signs out, and no shift is counted without it', async ({ page, office }) => {
  const payUnheard = async () => {
    office.trouble({ match: 'bayarpenjualan', does: 'lost' });
    const sent = office.bodies('bayarpenjualan').length;
    await press(page, /^Bayar 47.500/);
    await press(page, '50.000');
    await page.getByText('TUNAI', { exact: true }).click();
    await press(page, 'Ya');
    await expect.poll(() => office.bodies('bayarpenjualan').length).toBe(sent + 1);
    await page.reload();
  };
  const count = async () => {
    await open(page, 'Home', { screen: 'menuGantishift' });
    await page.getByLabel('Saldo Kasir').fill('247500');
    await press(page, 'Proses');
    await press(page, 'Ya');
  };
  const named = page.getByText(/^Penjualan Rp 47.500 pukul .* belum pasti tersimpan/);
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: till });
  await fillCart(page, office, { PCTSIR: 1, SLPKLT: 2 });
  await payUnheard();
  await open(page, 'Home', { screen: 'screenDashboard', params: { screen: 'akunsScreen' } });
  await page.getByText('Keluar dari akun Budi Santoso').click();
  await expect(named).toBeVisible();
  await press(page, 'Tidak');

  office.trouble({ match: 'bayarpenjualan', does: 'answer', body: { status: 0, message: 'Stok habis.' }, times: 2 });
  await count();
  await expect(named).toBeVisible({ timeout: 10_000 });
  await press(page, 'Buka Penjualan Obat');
  await expect(page.getByText(/Stok habis/)).toBeVisible();
  await press(page, 'OK');

  await payUnheard();
  await count();
  await expect(page.getByText(/47.500 pukul .* berhasil disimpan/)).toBeVisible();
  await press(page, 'OK');
  await expect(page.getByLabel('Selisih Saldo')).toHaveValue('0,00');
});
