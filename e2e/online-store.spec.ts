import type { Page } from '@playwright/test';

import { realtime } from '@backoffice/cloud/realtime';
import { stored } from '@backoffice/cloud/storage';
import { type NewOrder, orderOf } from '@backoffice/online-store/orders';
import { careRows } from '@backoffice/online-store/schedules';
import type { Office } from '@backoffice/server/office';
import { stockOf } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';
import { openShift } from '@backoffice/world/shifts';

import { fillCart } from './cart';
import { expect, open, scan, screen, signedIn, test } from './office';

test('a parcel shows where it has been; what no courier knows yet and a lost answer are told apart', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  const way = screen(page, 'menuLacakPengiriman');
  const follow = async (pjnoresi: string) => {
    await open(page, 'Home', {
      screen: 'menuTransPas',
      params: { screen: 'menuLacakPengiriman', params: { data: { pjnoresi, kurir: ' JNE ' } } },
    });
  };
  office.trouble({ match: 'rajaongkir', does: 'lost' });
  office.trouble({ match: 'rajaongkir', does: 'answer', body: 'null' });
  await follow('JNE0012345678');
  await way.getByRole('button', { name: 'Coba lagi' }).click();
  await expect.poll(() => office.bodies('rajaongkir').length).toBe(2);
  await way.getByRole('button', { name: 'Coba lagi' }).click();
  await expect(way.getByText(/agen|kota tujuan/)).toHaveText([
    '[1] Paket diberangkatkan ke kota tujuan [BANDUNG]',
    'Paket diterima di agen [BANDUNG]',
  ]);
  expect(office.bodies('rajaongkir').at(-1)).toMatchObject({ waybill: 'JNE0012345678', courier: 'jne' });
  await way.getByRole('button', { name: 'Kembali' }).click();
  await follow('JNE1');
  await expect(way.getByText('Masih menunggu update dari kurir', { exact: true })).toBeVisible();
});

/** A customer's order that no phone was told of, opened from the list. */
async function openOrder(page: Page, office: Office, order: Partial<NewOrder> = {}) {
  office.do('incoming-order', { a: '101', key: 'PSR-1', quiet: true, ...order });
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuTransPas' });
  await screen(page, 'menuTransPasien')
    .getByRole('button', { name: /^PSR-1/ })
    .click();
  return screen(page, 'menuTransPasienDetail');
}
const statusOf = (office: Office, no = 'PSR-1') => orderOf(booksAt(office.world, '101'), no).status;
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

test('an order goes from the question to the customer: each step once, though it is pressed twice and an answer gets lost', async ({
  page,
  office,
}) => {
  const before = stockOf(booksAt(office.world, '101'), 1);
  const detail = await openOrder(page, office, { items: { 1: 2 } });
  await press(page, 'Terima');
  await page.getByRole('button', { name: 'Saya Setuju' }).dblclick();
  await expect(detail.getByText('Pesanan Sedang Diproses')).toBeVisible();
  expect(office.bodies('lapTransTerimaOrder')).toHaveLength(1);

  office.trouble({ match: 'siapDiantarV2', does: 'answer-lost' });
  await press(page, 'Siap Diantar');
  await expect(page.getByText('Apakah anda yakin untuk mengubah status pesanan PSR-1 menjadi Siap Diantar ?')).toBeVisible();
  await press(page, 'Iya');
  // nobody answered, but the server has done it
  await expect(detail.getByText('Pesanan Siap Diantar')).toBeVisible();
  await press(page, 'Sedang Diantar');
  await press(page, 'Iya');
  await expect(detail.getByText('Pesanan Sedang Diantar')).toBeVisible();

  await press(page, 'Sudah Diantar');
  await press(page, 'Iya');
  const form = screen(page, 'menuAntarSimpan');
  await form.getByLabel('Nama').fill('Sari');
  await form.getByLabel('No. Telp').fill('0812');
  const save = async () => {
    await press(page, 'Simpan');
    await press(page, 'YA');
  };
  await save();
  await expect(page.getByText('Harap isi Alamat Penerima')).toBeVisible();
  await form.getByLabel('Alamat').fill('Jl. Anggrek');
  office.trouble({ match: 'updateDiantarV2', does: 'answer-lost' });
  await save();
  await expect(page.getByText('Telah terjadi kesalahan.')).toBeVisible();
  await save();
  await expect(detail.getByText('Pesanan Sudah Diantar')).toBeVisible();
  expect(office.bodies('updateDiantarV2')).toHaveLength(1);
  const { state, log } = orderOf(booksAt(office.world, '101'), 'PSR-1');
  expect([state, log?.map(({ status }) => status)]).toEqual(['booked', [6, 8, 12, 13, 14]]);
  expect(stockOf(booksAt(office.world, '101'), 1)).toBeLessThan(before);

  await detail.getByRole('button', { name: 'Status Pesanan Sudah Diantar' }).click();
  await expect(screen(page, 'TransPasienStatus').getByText(/^Pesanan /)).toHaveCount(4);
  await press(page, 'Kembali');
  await press(page, 'Kembali');
  await expect(screen(page, 'menuTransPasien').getByRole('button', { name: /^PSR-1/ })).toContainText('Pesanan Sudah Diantar');
});

test('the outlet needs ten letters to ask for a cancellation; a customer who asks gets the goods back on the shelf', async ({
  page,
  office,
}) => {
  const before = stockOf(booksAt(office.world, '101'), 1);
  const detail = await openOrder(page, office, { items: { 1: 2 } });
  office.do('order-step', { a: '101', key: 'PSR-1', step: 'accept' });
  await detail.getByText('Informasi Pesanan').waitFor();
  // the phone doesn't know yet that a colleague has accepted it
  await press(page, 'Tolak');
  await page.getByLabel('Alasan').fill('x');
  await press(page, 'Iya');
  await expect(page.getByText('Status pesanan PSR-1 sudah berubah')).toBeVisible();

  await press(page, 'Ajukan Pembatalan');
  await page.getByLabel('Alasan').fill('123456789');
  await press(page, 'Iya');
  await expect(page.getByText('Harap mengisi alasan minimal 10 karakter!')).toBeVisible();
  expect(office.bodies('ajukanPembatalanObat')).toEqual([]);
  await page.getByLabel('Alasan').fill('Stok habis di gudang');
  await press(page, 'Iya');
  await expect(detail.getByText('Stok habis di gudang')).toBeVisible();
  expect(statusOf(office)).toBe(16);

  office.do('order-step', { a: '101', key: 'PSR-1', step: 'customer refuses' });
  office.do('order-step', { a: '101', key: 'PSR-1', step: 'customer asks to cancel', change: { cancelling: 'Salah pesan' } });
  await press(page, 'Kembali');
  await screen(page, 'menuTransPasien')
    .getByRole('button', { name: /^PSR-1/ })
    .click();
  await detail.getByRole('button', { name: 'Terima' }).click();
  await press(page, 'Ya');
  await expect(detail.getByText('Pesanan Dibatalkan')).toBeVisible();
  expect(stockOf(booksAt(office.world, '101'), 1)).toBe(before);
});

test("a waybill that the courier doesn't know is not saved; a right one shows its way", async ({ page, office }) => {
  const detail = await openOrder(page, office, { delivery: 2, courier: 'jne' });
  office.do('order-step', { a: '101', key: 'PSR-1', step: 'accept' });
  office.do('order-step', { a: '101', key: 'PSR-1', step: 'ready to be delivered' });
  await press(page, 'Kembali');
  await screen(page, 'menuTransPasien')
    .getByRole('button', { name: /^PSR-1/ })
    .click();
  const save = detail.getByRole('button', { name: 'Simpan' });
  await expect(save).toBeDisabled();
  await detail.getByLabel('No. Resi').fill('SALAH1');
  office.trouble({ match: 'rajaongkir', does: 'late', ms: 500 });
  await save.click();
  await page.goBack();
  await expect(page.getByText('No Resi Tidak Valid')).toBeVisible();
  await press(page, 'OK');
  expect(office.bodies('update-resi')).toEqual([]);
  await detail.getByLabel('No. Resi').fill('JNE0012345678');
  await save.click();
  await expect(page.getByText('No. resi telah berhasil di update.')).toBeVisible();
  await press(page, 'OK');
  await expect(save).toBeDisabled();
  await press(page, 'Lacak Pengiriman');
  await expect(screen(page, 'menuLacakPengiriman').getByText(/kota tujuan/)).toBeVisible();
});

test("the own courier's list: what is delivered says so, and leads back to the list once", async ({ page, office }) => {
  office.do('incoming-order', { a: '101', key: 'PSR-1', quiet: true });
  for (const step of ['accept', 'ready to be delivered', 'on its way']) office.do('order-step', { a: '101', key: 'PSR-1', step });
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuAntar' });
  const list = screen(page, 'menuAntarList');
  office.trouble({ match: 'loadLapTransDetail', does: 'answer', body: { data: { loadLapTransDetail: null } } });
  await list.getByRole('button', { name: /^PSR-1/ }).click();
  await press(page, 'Coba lagi');
  await press(page, 'Sudah Diantar');
  await press(page, 'Iya');
  const form = screen(page, 'menuAntarSimpan');
  for (const field of ['Nama', 'No. Telp', 'Alamat']) await form.getByLabel(field).fill('1');
  await press(page, 'Simpan');
  await press(page, 'YA');
  await expect(page.getByText('Status Pesanan telah berubah!')).toHaveCount(1);
  await press(page, 'OK');
  await expect(list.getByRole('button', { name: /^PSR-1/ })).toContainText('Pesanan Sudah Diantar');
  expect(office.bodies('updateDiantarV2')[0].variables).toMatchObject({ mn_kode: '54.4', pennama: '1' });

  await press(page, 'Filter');
  for (const status of ['Siap Diantar', 'Sedang Diantar']) await page.getByRole('checkbox', { name: status }).click();
  await press(page, 'Cari Data Order');
  await expect(list.getByText('Data tidak ditemukan')).toBeVisible();
  expect(office.bodies('loadLapTransV2')).toHaveLength(1);
});

/** Hears whether the page rings: its sound and its vibration. */
async function ears(page: Page) {
  await page.addInitScript(() => {
    const heard: string[] = [];
    Object.assign(window, { heard });
    HTMLMediaElement.prototype.play = async () => void heard.push('sound');
    HTMLMediaElement.prototype.pause = () => void heard.push('silence');
    navigator.vibrate = (pattern) => {
      if (pattern) heard.push('vibration');
      return true;
    };
  });
  return () => page.evaluate(() => [...new Set((window as unknown as { heard: string[] }).heard.splice(0))].sort());
}

/** A service that the clinic's doctors give. */
const services = (office: Office) =>
  [...booksAt(office.world, '102').items.values()].find(({ katonama }) => katonama === 'Pemeriksaan')!.obatid;

const popup = (page: Page) => page.getByRole('dialog', { name: 'Order Online' });

test('an order arrives in the middle of a sale: it rings, one phone accepts it, the cart stays as it is', async ({
  page,
  office,
  another,
}) => {
  const heard = await ears(page);
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuTransPenjualanObat' });
  await fillCart(page, office, { PCT500: 2 });
  const till = screen(page, 'menuTransPenjualanObat');
  const second = await another('budi');
  await open(second, 'Home');

  office.do('incoming-order', { a: '101', key: 'PSR-1', items: { 1: 2 } });
  await expect(popup(page).getByText('PSR-1')).toBeVisible();
  await expect.poll(heard).toEqual(['sound', 'vibration']);
  await expect(popup(second).getByText('PSR-1')).toBeVisible();
  // the cashier scans without looking
  await scan(page, booksAt(office.world, '101').items.get(4)!.barcode);
  await popup(page).getByRole('button', { name: 'Terima' }).click();
  await page.getByRole('button', { name: 'SAYA SETUJU' }).dblclick();
  await expect(popup(page)).toBeHidden();
  await expect(popup(second)).toBeHidden();
  await expect.poll(heard).toContain('silence');
  const { shfid } = office.bodies('terima3')[0];
  expect([office.bodies('terima3').length, Number(shfid)]).toEqual([1, openShift(booksAt(office.world, '101'), 1)!.shfid]);
  expect(statusOf(office)).toBe(8);
  for (const name of ['Paracetamol 500 mg', 'Vitamin C 500 mg']) await expect(till.getByText(name, { exact: true })).toBeVisible();

  // another one comes in the middle of a code
  await till.getByRole('textbox').first().focus();
  const scanning = page.keyboard.type(`${booksAt(office.world, '101').items.get(5)!.barcode}\n`, { delay: 40 });
  office.do('incoming-order', { a: '101', key: 'PSR-2' });
  await expect(popup(page).getByText('PSR-2')).toBeVisible();
  await scanning;
  await expect(till.getByText('Antasida DOEN', { exact: true })).toBeVisible();
});

test('what is refused needs a reason; a lost answer leaves the order on the screen, a colleague takes it away', async ({
  page,
  office,
}) => {
  await signedIn(page, office, 'budi');
  await open(page, 'Home');
  office.do('incoming-order', { a: '101', key: 'PSR-1' });
  const refuse = async (reason: string) => {
    await popup(page).getByRole('button', { name: 'Tolak' }).click();
    await press(page, 'YA');
    await page.getByLabel('Alasan').fill(reason);
    await press(page, 'KIRIM');
  };
  await refuse(' ');
  await expect(page.getByText('Alasan tidak boleh kosong!')).toBeVisible();
  await press(page, 'BATAL');
  await press(page, 'TIDAK');
  office.trouble({ match: 'cancel-order', does: 'lost' });
  await refuse('Stok habis');
  await expect(page.getByText('Telah terjadi kesalahan saat tolak order!')).toBeVisible();
  await press(page, 'OK');
  await expect(popup(page).getByText('PSR-1')).toBeVisible();
  await refuse('Stok habis');
  await expect.poll(() => statusOf(office)).toBe(2);
  await expect(popup(page)).toBeHidden();

  office.do('incoming-order', { a: '101', key: 'PSR-2' });
  await popup(page).getByRole('button', { name: 'Terima' }).click();
  await expect(page.getByRole('button', { name: 'SAYA SETUJU' })).toBeVisible();
  office.do('answered-order', { a: '101', key: 'PSR-2' });
  await expect(page.getByRole('button', { name: 'SAYA SETUJU' })).toBeHidden();
  await expect(popup(page)).toBeHidden();

  // the customer has taken it back: there is nothing to answer, only to know
  office.do('incoming-order', { a: '101', key: 'PSR-3' });
  office.do('order-step', { a: '101', key: 'PSR-3', step: 'withdraw' });
  await popup(page).getByRole('button', { name: 'OK' }).click({ timeout: 45_000 });
  await expect(popup(page)).toBeHidden();
});

test("of three orders at once one is another doctor's, one can't be had for a while: none is lost, and nobody is asked without end", async ({
  page,
  office,
}) => {
  const orders = { a: '102', homecare: true, items: { [services(office)]: 1 } };
  await signedIn(page, office, 'agus');
  await page.clock.install();
  await open(page, 'Home');
  office.do('incoming-order', { ...orders, key: 'HC-1', dokid: 2 });
  office.do('incoming-order', { ...orders, key: 'HC-2' });
  await expect(popup(page).getByText('HC-2')).toBeVisible();
  office.trouble({ match: 'mob-orderpasro/info', does: 'answer', status: 500, times: 2 });
  office.do('incoming-order', { ...orders, key: 'HC-3' });
  await page.clock.runFor(2000);
  // the phone's date was wrong
  await page.clock.setSystemTime(Date.now() - 86_400_000);
  await popup(page).getByRole('button', { name: 'Terima' }).click();
  await page.getByRole('button', { name: 'YA', exact: true }).click();
  await page.clock.runFor(2000);
  await expect(popup(page)).toBeHidden();
  await page.clock.runFor(70_000);
  await expect(popup(page).getByText('HC-3')).toBeVisible();
  expect(office.bodies('mob-orderpasro/info').length).toBeLessThan(12);
});

test('the alerts of new orders are switched off and on, each user for himself', async ({ page, office }) => {
  const heard = await ears(page);
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuPengaturanNotifikasiOrder' });
  const row = (name: string) => page.getByRole('switch', { name });
  await row('Aktifkan Suara').click();
  await expect(row('Aktifkan Suara')).not.toBeChecked();
  const { before, after } = office.bodies('log-user/create-baru').at(-1);
  expect([before, after].map((text) => JSON.parse(text).Suara)).toEqual(['aktif', 'tidak aktif']);
  office.do('incoming-order', { a: '101', key: 'PSR-1' });
  await expect(popup(page)).toBeVisible();
  await expect.poll(heard).toEqual(['vibration']);
  office.do('answered-order', { a: '101', key: 'PSR-1' });
  await expect(popup(page)).toBeHidden();
  await row('Aktifkan Notifikasi').click();
  await expect(row('Aktifkan Getar')).toBeDisabled();
  await row('Aktifkan Notifikasi').click();
  await expect(row('Aktifkan Suara')).toBeChecked();
});

test('a home-care visit is accepted and begun; another one is given up because the patient asks', async ({ page, office }) => {
  const order = { a: '102', homecare: true, dokid: 1, items: { [services(office)]: 1 }, quiet: true };
  const slots = (year: number) => [[`${year}-01-04 09:00:00`, `${year}-01-04 11:30:00`]];
  office.do('incoming-order', { ...order, key: 'HC-1', slots: slots(2020) });
  office.do('incoming-order', { ...order, key: 'HC-2', slots: slots(2090) });
  await signedIn(page, office, 'rina');
  await open(page, 'Home', { screen: 'menuTransPas' });
  const list = screen(page, 'menuTransPasien');
  const detail = screen(page, 'menuDetailHomeCare');
  await list.getByRole('button', { name: /^HC-1/ }).click();
  await expect(detail.getByText('(2 Jam)')).toBeVisible();
  await press(page, 'Terima');
  await press(page, 'Iya');
  await page.getByRole('button', { name: 'Mulai', exact: true }).dblclick();
  await expect(detail.getByText('Layanan Sedang Berjalan')).toBeVisible();
  expect(office.bodies('homecareKonfirmasiSelesai')).toHaveLength(1);
  await press(page, 'Kembali');

  office.do('order-step', { a: '102', key: 'HC-2', step: 'accept' });
  office.do('order-step', { a: '102', key: 'HC-2', step: 'customer asks to cancel', change: { cancelling: 'Sudah sembuh' } });
  await list.getByRole('button', { name: /^HC-2/ }).click();
  await expect(detail.getByText('Sudah sembuh')).toBeVisible();
  await press(page, 'Terima Pembatalan');
  await press(page, 'Ya');
  await expect(detail.getByText('Pesanan Dibatalkan')).toBeVisible();
});

test('one complaint is accepted, and its goods come back; another one is refused with a reason', async ({ page, office }) => {
  const before = stockOf(booksAt(office.world, '101'), 1);
  for (const key of ['PSR-1', 'PSR-2']) {
    office.do('incoming-order', { a: '101', key, quiet: true, items: { 1: 1 } });
    for (const step of ['accept', 'ready to be delivered', 'on its way', 'delivered']) office.do('order-step', { a: '101', key, step });
    office.do('order-step', { a: '101', key, step: 'complain', change: { complaint: 'Stripnya sobek' } });
  }
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuTransPas' });
  const look = async (key: string) => {
    await screen(page, 'menuTransPasien')
      .getByRole('button', { name: new RegExp(`^${key}`) })
      .click();
    await press(page, 'Lihat Komplain');
  };
  const complaint = screen(page, 'menuKomplainLihat');
  const detail = screen(page, 'menuTransPasienDetail');
  await look('PSR-1');
  await complaint.getByRole('button', { name: 'Foto 2 Paracetamol 500 mg' }).click();
  await press(page, 'Foto berikutnya');
  await press(page, 'Kembali');
  office.trouble({ match: 'komplainTerima', does: 'answer-lost' });
  await complaint.getByRole('button', { name: 'Terima' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Terima' }).click();
  await expect(complaint.getByRole('button', { name: 'Terima' })).toBeHidden();
  office.do('order-step', { a: '101', key: 'PSR-1', step: 'send back' });
  await press(page, 'Kembali');
  await press(page, 'Kembali');
  await screen(page, 'menuTransPasien')
    .getByRole('button', { name: /^PSR-1/ })
    .click();
  await press(page, 'Selesai Komplain');
  await press(page, 'Iya');
  await expect(detail.getByText('Komplain Selesai')).toBeVisible();
  await press(page, 'Kembali');

  await look('PSR-2');
  await press(page, 'Tolak');
  await press(page, 'Iya');
  await expect(page.getByText('Mohon masukkan alasan untuk penolakan')).toBeVisible();
  await page.getByLabel('Alasan').fill('Salah ketik');
  await press(page, 'Batal');
  await press(page, 'Tolak');
  await expect(page.getByLabel('Alasan')).toHaveValue('');
  await page.getByLabel('Alasan').fill('Foto tidak sesuai');
  await press(page, 'Iya');
  await expect(complaint.getByRole('button', { name: 'Tolak' })).toBeHidden();
  const strip = booksAt(office.world, '101').items.get(1)!.sold.sodhasilkonversi;
  expect([statusOf(office, 'PSR-2'), before - stockOf(booksAt(office.world, '101'), 1)]).toEqual([31, strip]);
});

test('a platform wants to see a photo before an order counts as collected', async ({ page, office }) => {
  office.do('incoming-order', { a: '101', key: 'PSR-1', quiet: true, platform: 9, delivery: 1 });
  for (const step of ['accept', 'ready to be collected']) office.do('order-step', { a: '101', key: 'PSR-1', step });
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuTransPas' });
  await screen(page, 'menuTransPasien')
    .getByRole('button', { name: /^PSR-1/ })
    .click();
  await press(page, 'Sudah Diambil');
  await expect(page.getByText(/belum upload bukti Pengambilan/)).toBeVisible();
  await press(page, 'Upload Bukti Pengambilan');
  await press(page, 'Simpan');
  await expect(page.getByText('Tidak ada foto yang dipilih')).toBeVisible();
  await page.getByRole('button', { name: 'Klik Untuk Memilih Foto' }).click();
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Pilih dari galery...');
  await (await chooser).setFiles('img/icon.png');
  await expect(page.getByRole('button', { name: 'Lihat foto' })).toBeVisible();
  office.trouble({ match: 'update-foto-kirim', does: 'lost' });
  await press(page, 'Simpan');
  await expect(page.getByText('Kesalahan melakukan update foto bukti pengiriman')).toBeVisible();
  await press(page, 'Simpan');
  await expect(page.getByText('Berhasil melakukan update')).toBeVisible();
  const kept = [...stored(office.world).keys()].filter((key) => key.includes('bukti_pengiriman_custom'));
  expect(kept).toEqual([expect.stringMatching(/gambar_web\/public\/local\/bukti_pengiriman_custom\/101\/BP\d+\.png$/)]);
  await press(page, 'Kembali');
  await press(page, 'Lihat Bukti Pengambilan');
  await expect(page.getByRole('button', { name: 'Lihat foto' }).locator('img')).toBeVisible();
  await press(page, 'Kembali');
  await press(page, 'Sudah Diambil');
  await press(page, 'Iya');
  await expect(screen(page, 'menuTransPasienDetail').getByText('Pesanan Sudah Diambil')).toBeVisible();
});

test("a doctor's times: those that touch are refused, a lost answer makes none twice, a refused switch changes nothing", async ({
  page,
  office,
}) => {
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuHomeCare' });
  await page.getByRole('button', { name: /^dr. Hendra Kusuma/ }).click();
  const list = screen(page, 'detailJadwalHomeCare');
  await list.getByRole('button', { name: 'Ubah Jadwal' }).click();
  const editor = screen(page, 'tambahUbahJadwalHomeCare');
  await editor.getByRole('button', { name: 'Tambah Jadwal' }).click();
  await press(page, 'Simpan');
  await expect(page.getByText('Terdapat jadwal yang bertabrakan pada hari yang sama.')).toBeVisible();
  await press(page, 'OK');
  await editor.getByRole('radio', { name: 'Selasa' }).last().click();
  office.trouble({ match: 'simpanJadwal', does: 'answer-lost' });
  await press(page, 'Simpan');
  await expect(page.getByText('Terjadi Kesalahan, harap coba lagi beberapa saat.')).toBeVisible();
  await press(page, 'OK');
  await press(page, 'Simpan');
  await expect(list.getByRole('switch', { name: 'Selasa 24 jam' })).toBeChecked();
  expect(office.bodies('simpanJadwal')).toHaveLength(1);

  await list.getByRole('button', { name: 'Ubah Jadwal' }).click();
  await editor.getByRole('button', { name: 'Tambah Jadwal' }).click();
  await editor.getByRole('radio', { name: 'Sabtu' }).last().click();
  office.trouble({ match: 'simpanJadwal', does: 'answer-lost' });
  await press(page, 'Simpan');
  await press(page, 'OK');
  await editor.getByRole('button', { name: 'Tambah Jadwal' }).click();
  await editor.getByRole('radio', { name: 'Minggu' }).last().click();
  await press(page, 'Simpan');
  await expect(list.getByRole('switch', { name: 'Minggu 24 jam' })).toBeChecked();
  await expect(list.getByRole('switch', { name: 'Sabtu 24 jam' })).toHaveCount(1);

  const name = await list.getByRole('heading').last().innerText();
  office.trouble({ match: 'toggleLayanan', does: 'answer', body: { data: { toggleLayanan: { status: 0, message: '' } } } });
  await list.getByRole('switch', { name, exact: true }).click();
  await expect(page.getByText('Terjadi kesalahan saat toggle Layanan (status 0)')).toBeVisible();
  for (const one of await list.getByRole('switch').all()) await expect(one).toBeChecked();
  await list.getByRole('switch', { name, exact: true }).click();
  for (const one of await list.getByRole('switch').all()) await expect(one).not.toBeChecked();
  expect(careRows(office.world).filter(({ a, jhstatus }) => a === '101' && jhstatus === 1)).toEqual([]);
});

test('who has no shift is told so, who may not answer puts the order away: a colleague is still asked', async ({ page, office }) => {
  await signedIn(page, office, 'siti');
  await open(page, 'Home');
  office.do('incoming-order', { a: '101', key: 'PSR-1' });
  await popup(page).getByRole('button', { name: 'Terima' }).click();
  await press(page, 'SAYA SETUJU');
  await expect(page.getByText('Silakan buka shift terlebih dahulu.')).toBeVisible();
  await press(page, 'OK');
  await expect(popup(page)).toBeHidden();

  await page.evaluate(() => localStorage.setItem('aksesMenu', '[]'));
  await page.reload();
  await popup(page).getByRole('button', { name: 'Tolak' }).click();
  await expect(page.getByText('Maaf anda tidak memiliki akses!')).toBeVisible();
  await press(page, 'OK');
  await popup(page).getByRole('button', { name: 'Tutup' }).click();
  await expect(popup(page)).toBeHidden();
  expect([statusOf(office), realtime(office).get('tra_penjualan_pasro/101/PSR-1')]).toEqual([6, expect.anything()]);
});
