import type { Page } from '@playwright/test';

import { stored } from '@backoffice/cloud/storage';
import { type NewOrder, orderOf } from '@backoffice/online-store/orders';
import type { Office } from '@backoffice/server/office';
import { stockOf } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';

import { button, expect, open, press, screen, signedIn, test } from './office';
import { statusOf } from './online-store';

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

test('an order goes from the question to the customer: each step once, though it is pressed twice and an answer gets lost', async ({
  page,
  office,
}) => {
  const before = stockOf(booksAt(office.world, '101'), 1);
  const detail = await openOrder(page, office, { items: { 1: 2.5 } });
  await expect(detail.getByText(/^2,50 x/)).toBeVisible();
  const refused = { status: 0, message: 'Stok Paracetamol 500 mg tidak mencukupi.' };
  office.trouble({ match: 'lapTransTerimaOrder', does: 'answer', body: { data: { lapTransTerimaOrder: refused } } });
  await press(page, 'Terima');
  await press(page, 'Saya Setuju');
  await expect(page.getByText(refused.message)).toBeVisible();
  await press(page, 'Terima');
  await page.getByRole('button', { name: 'Saya Setuju' }).dblclick();
  await expect(detail.getByText('Pesanan Sedang Diproses')).toBeVisible();
  expect(office.bodies('lapTransTerimaOrder')).toHaveLength(2);

  office.trouble({ match: 'siapDiantarV2', does: 'answer-lost' });
  await press(page, 'Siap Diantar');
  await expect(page.getByText('Apakah anda yakin untuk mengubah status pesanan PSR-1 menjadi Siap Diantar ?')).toBeVisible();
  await press(page, 'Iya');
  // nobody answered, but the server has done it
  await expect(detail.getByText('Pesanan Siap Diantar')).toBeVisible();
  expect(await page.getByText('Telah terjadi kesalahan. Silakan dicoba kembali.', { exact: true }).count()).toBe(0);
  // it is done, but how the order stands now can't be read: whoever brings it still has the address
  office.trouble({ match: 'loadLapTransDetail', does: 'lost', times: 2 });
  await press(page, 'Sedang Diantar');
  await press(page, 'Iya');
  await press(page, 'Coba lagi');
  await expect(detail.getByText('Alamat Pengiriman')).toBeVisible();
  // who takes the same step again only learns that it is done
  await press(page, 'Sedang Diantar');
  await press(page, 'Iya');
  await expect(detail.getByText('Pesanan Sedang Diantar')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Coba lagi' })).toBeHidden();
  expect(office.bodies('updateSedangDiantarV2')).toHaveLength(1);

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
  office.trouble({ match: 'loadLapTransDetail', does: 'lost', times: 2 });
  await save();
  await expect(page.getByText('Telah terjadi kesalahan. Silakan dicoba kembali.')).toBeVisible();
  // nobody knows yet that it is delivered, and the server keeps the first name
  await form.getByLabel('Nama').fill('Sari Puspita');
  await save();
  await expect(page.getByText('"PSR-1" sudah tersimpan pada percobaan sebelumnya.')).toBeVisible();
  await press(page, 'OK');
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
  await detail.getByText('Informasi Pesanan').waitFor();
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
  // a busy phone gets both at once
  await save.evaluate((node: HTMLElement) => {
    node.click();
    history.back();
    for (const start = Date.now(); Date.now() < start + 200;);
  });
  await expect(page.getByText('No Resi Tidak Valid')).toBeVisible();
  await press(page, 'OK');
  expect(office.bodies('update-resi')).toEqual([]);
  await detail.getByLabel('No. Resi').fill('JNE0012345678');
  // without a network the number that was typed stays
  for (const match of ['update-resi', 'loadLapTransDetail']) office.trouble({ match, does: 'lost' });
  await save.click();
  await press(page, 'OK');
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
  office.trouble({ match: 'updateDiantarV2', does: 'late', ms: 1000 });
  await press(page, 'Simpan');
  await press(page, 'YA');
  // who left now would never hear what came of it
  await expect(page.getByRole('dialog', { name: 'Loading...' })).toBeVisible();
  await expect(page.getByText('Status Pesanan telah berubah!')).toHaveCount(1);
  await press(page, 'OK');
  await expect(list.getByRole('button', { name: /^PSR-1/ })).toContainText('Pesanan Sudah Diantar');
  expect(office.bodies('updateDiantarV2')[0].variables).toMatchObject({ mn_kode: '54.4', pennama: '1' });

  await press(page, 'Filter');
  for (const status of ['Siap Diantar', 'Sedang Diantar']) await page.getByRole('checkbox', { name: status }).click();
  await press(page, 'Cari Data Order');
  await expect(list.getByText('Data tidak ditemukan')).toBeVisible();
  await expect(button(page, 'Filter aktif')).toBeVisible();
  expect(office.bodies('loadLapTransV2')).toHaveLength(1);
});

test('what a user was asked is not the next one’s to answer', async ({ page, office }) => {
  office.do('incoming-order', { a: '101', key: 'PSR-1', quiet: true });
  for (const step of ['accept', 'ready to be delivered']) office.do('order-step', { a: '101', key: 'PSR-1', step });
  await signedIn(page, office, 'budi', 'siti');
  await open(page, 'Home', { screen: 'menuAntar' });
  await screen(page, 'menuAntarList')
    .getByRole('button', { name: /^PSR-1/ })
    .click();
  await press(page, 'Sedang Diantar');
  await expect(button(page, 'Iya')).toBeVisible();
  office.do('disable-user', { username: 'budi' });
  await press(page, 'Keluar');
  await expect(screen(page, 'screenDashboard')).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('a list of orders that stays open has those of the night, and one that was accepted over it', async ({ page, office }) => {
  let now = '2026-12-21 20:00:00';
  office.reset(() => now);
  await page.clock.install({ time: new Date('2026-12-21T20:00:00+07:00') });
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuTransPas' });
  const list = screen(page, 'menuTransPasien');
  await list.getByText('Tanya Pasien').first().waitFor();
  now = '2026-12-22 06:30:00';
  office.do('incoming-order', { a: '101', key: 'PSR-1', quiet: true });
  await page.clock.setSystemTime(new Date('2026-12-22T07:00:00+07:00'));
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(list.getByRole('button', { name: /^PSR-1/ })).toBeVisible();
  office.do('incoming-order', { a: '101', key: 'PSR-2' });
  await page.getByRole('dialog', { name: 'Order Online' }).getByRole('button', { name: 'Terima' }).click();
  await press(page, 'SAYA SETUJU');
  await expect(list.getByRole('button', { name: /^PSR-2/ })).toContainText('Pesanan Sedang Diproses');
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
