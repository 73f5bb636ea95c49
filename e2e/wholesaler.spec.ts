import type { Page } from '@playwright/test';

import { realtime } from '@backoffice/cloud/realtime';
import { stored } from '@backoffice/cloud/storage';
import { openBills, stockOf } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';

import { toCurrency } from '../src/core/format/money';
import { comeBack, expect, open, press, screen, signedIn, test } from './office';

/** Opens the orders of a side, and one of them. */
async function openOrder(page: Page, no: string) {
  await open(page, 'Home', { screen: 'menuLaporanPesananPbf' });
  await screen(page, 'menuLaporanPesananPbf')
    .getByRole('button', { name: new RegExp(`^${no}`) })
    .click();
  return screen(page, 'menuLaporanPesananDetailPbf');
}

test('an order that is delivered leaves the list; the pharmacy sees it, and both have the goods and the bill in their books', async ({
  page,
  another,
  office,
}) => {
  office.do('wholesale-order', { a: '101', no: 'PO-1', status: 10, items: { 1: 7 }, shipping: 10_000 });
  office.do('order-becomes', { no: 'PO-1', status: 6 });
  const [pharmacy, seller] = [booksAt(office.world, '101'), booksAt(office.world, '103')];
  const before = stockOf(pharmacy, 1);
  const left = stockOf(seller, 1);

  const other = await another('hendra');
  await open(other, 'Home', { screen: 'menuAntarPBF' });
  const list = screen(other, 'menuAntarListPBF');
  await list.getByRole('button', { name: /^PO-1/ }).click();
  await expect(other.getByRole('button', { name: 'Pesanan Sudah Dikirim' })).toBeVisible();
  // the courier has no network at first: the order stays; the button is tapped twice
  for (const match of ['changeStatusKirimPBF', 'LapPbfDetailPesananObat']) office.trouble({ match, does: 'lost' });
  for (let tries = 0; tries < 2; tries++) {
    await other.getByRole('button', { name: 'Pesanan Sudah Dikirim' }).evaluate((button) => {
      for (let taps = 0; taps < 2; taps++) (button as HTMLElement).click();
    });
    await expect(other.getByText('Apakah anda yakin untuk mengubah status pesanan PO-1 menjadi Sudah Dikirim ?')).toBeVisible();
    await press(other, 'Iya');
    await expect(other.getByText(/Silakan dicoba kembali|Berhasil mengubah Status/)).toBeVisible();
  }
  await expect(list.getByText('Apotek Sehat Sentosa').first()).toBeVisible();
  await expect(list.getByRole('button', { name: /^PO-1/ })).toHaveCount(0);

  expect(stockOf(pharmacy, 1) - before).toBe(70);
  expect(left).toBe(stockOf(seller, 1));
  const bills = [pharmacy, seller].map((books) => {
    const bill = [...books.papers.values()].find(({ no }) => no === 'PO-1')!;
    return openBills(books).get(bill.id);
  });
  expect(bills).toEqual([-bills[1]!, bills[1]]);

  const said = { text: 'Sudah sampai?', createdAt: 0, read: false, appid: '101', user: { _id: '103', uid: '6', name: 'Hendra' } };
  realtime(office).push('messages/pbf/PO-1/list', said);
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuLaporanPesananPbf' });
  const news = screen(page, 'menuLaporanPesananPbf').getByText('Baru');
  await expect(news).toBeVisible();
  const detail = await openOrder(page, 'PO-1');
  await detail.getByRole('button', { name: 'Status Pesanan Sudah Dikirim' }).click();
  const history = screen(page, 'TransStatusPBF');
  await expect(history.getByText(/^Pesanan S/)).toHaveText(['Pesanan Siap Dikirim', 'Pesanan Sedang Dikirim', 'Pesanan Sudah Dikirim']);

  // what is read by way of the order is no longer new in the list
  await press(page, 'Kembali');
  await detail.getByRole('button', { name: 'Tanya PBF' }).click();
  await expect(page.getByText('Sudah sampai?')).toBeVisible();
  await expect.poll(() => JSON.stringify(realtime(office).get('messages/pbf/PO-1/list'))).not.toContain('"read":false');
  await press(page, 'Kembali');
  await press(page, 'Kembali');
  await expect(news).toHaveCount(0);
});

test('an order that is only paid can be read, with the whole note, but not delivered; one that has changed says so', async ({
  page,
  office,
}) => {
  const note = 'Mohon dikirim dengan boks pendingin, lewat pintu belakang. '.repeat(4);
  for (const no of ['PO-1', 'PO-2']) office.do('wholesale-order', { a: '101', no, status: 4, prepaid: true, note });
  await signedIn(page, office, 'dewi');
  await open(page, 'Home', { screen: 'menuAntarPBF' });
  const row = (no: string) => screen(page, 'menuAntarListPBF').getByRole('button', { name: new RegExp(`^${no}`) });
  await expect(row('PO-2')).toBeVisible();
  office.do('order-becomes', { no: 'PO-2', status: 10 });
  await row('PO-2').click();
  await expect(page.getByText('Status Pesanan telah berubah!')).toBeVisible();
  await press(page, 'OK');
  await expect(row('PO-2')).toHaveCount(0);
  await row('PO-1').click();
  const detail = screen(page, 'menuAntarDetailPBF');
  await expect(detail.getByRole('button', { name: 'Status Pembayaran Berhasil' })).toBeVisible();
  await expect(detail.getByRole('button', { name: 'Pesanan Sudah Dikirim' })).toHaveCount(0);
  const text = detail.getByText(/^Catatan : /);
  const hidden = () => text.evaluate((box) => box.scrollHeight - box.clientHeight);
  expect(await hidden()).toBeGreaterThan(0);
  await text.click();
  expect(await hidden()).toBe(0);
});

test('an order is found by its medicine, and was delivered when that was confirmed, not when the question came', async ({
  page,
  office,
}) => {
  office.reset(() => '2026-12-21 23:45:00');
  await page.clock.install({ time: new Date('2026-12-21T23:45:00+07:00') });
  office.do('wholesale-order', { a: '101', no: 'PO-1', status: 10, items: { 1: 7 } });
  office.do('order-becomes', { no: 'PO-1', status: 6 });
  await signedIn(page, office, 'hendra');
  await open(page, 'Home', { screen: 'menuAntarPBF' });
  const list = screen(page, 'menuAntarListPBF');
  await list.getByPlaceholder(/Nama Obat$/).fill('paracetamol');
  await page.keyboard.press('Enter');
  await list.getByRole('button', { name: /^PO-1/ }).click();
  await press(page, 'Pesanan Sudah Dikirim');
  await expect(page.getByRole('button', { name: 'Iya' })).toBeVisible();
  await page.clock.fastForward('30:00');
  await press(page, 'Iya');
  await expect(page.getByText('Berhasil mengubah Status.')).toBeVisible();
  expect([...booksAt(office.world, '103').papers.values()].find(({ no }) => no === 'PO-1')!.at).toMatch(/^2026-12-22 00:15/);
});

test("both sides open an order's chat at the same moment and write: nothing is lost, and the ticks follow", async ({
  page,
  another,
  office,
}) => {
  office.do('wholesale-order', { a: '101', no: 'PO-1' });
  const other = await another('hendra');
  await signedIn(page, office, 'budi');
  const chatOf = async (side: Page, button: string) => {
    const detail = await openOrder(side, 'PO-1');
    await detail.getByRole('button', { name: button }).click();
    return screen(side, 'menuChatPesananPbf');
  };
  const [ours, theirs] = await Promise.all([chatOf(page, 'Tanya PBF'), chatOf(other, 'Tanya Pelanggan')]);
  await Promise.all(
    [ours, theirs].map(async (chat, at) => {
      await chat.getByLabel('Tanya Pesanan').fill(['Kapan dikirim?', 'Ada yang bisa dibantu?'][at]!);
      await chat.getByRole('button', { name: 'Kirim' }).click();
    }),
  );
  for (const chat of [ours, theirs]) {
    for (const text of ['Kapan dikirim?', 'Ada yang bisa dibantu?']) await expect(chat.getByText(text)).toHaveCount(1);
    await expect(chat.getByLabel(/^(Terkirim|Sudah dibaca)$/)).toHaveCount(1);
  }
  const node = realtime(office).get('messages/pbf/PO-1') as { _id: string; list: Record<string, { text?: string }> };
  expect([node._id, Object.keys(node.list).length]).toEqual(['PO-1', 3]);
  await expect.poll(() => office.bodies('set-notif-chatpbf').filter(({ a, aktif }) => a === '103' && aktif === '1')).toHaveLength(1);

  // a picture goes out beside what is being typed
  await ours.getByLabel('Tanya Pesanan').fill('Seperti ini');
  await ours.getByRole('button', { name: 'Lampiran' }).click();
  const chooser = page.waitForEvent('filechooser');
  await ours.getByText('Galeri').click();
  await (await chooser).setFiles('img/icon.png');
  await expect(theirs.getByRole('button', { name: 'Gambar' })).toBeVisible();
  await expect(ours.getByLabel('Tanya Pesanan')).toHaveValue('Seperti ini');
  expect([...stored(office.world).keys()].filter((key) => /^kora\/tanya_pbf\/public\/\w+\/image\/PO-1\/image_pbf-/.test(key))).toHaveLength(
    1,
  );
  // and the text with a medicine
  await ours.getByRole('button', { name: 'Lampiran' }).click();
  await ours.getByText('Obat', { exact: true }).click();
  await page.getByText('Vitamin C 500 mg').click();
  await ours.getByRole('button', { name: 'Kirim' }).click();
  const { hrgjual, hrgdiskon, sonama } = [...booksAt(office.world, '103').items.values()].find(
    ({ obatkode }) => obatkode === 'VITC500',
  )!.sold;
  const price = toCurrency(hrgjual[0] * (1 - hrgdiskon[0] / 100), 2);
  await expect(theirs.getByText(`${price} / ${sonama}`)).toBeVisible();

  // what comes while the chat is open is read once it is in sight
  await expect(ours.getByLabel('Sudah dibaca')).toHaveCount(3);
  await press(page, 'Kembali');
  await press(page, 'Kembali');
  await expect(screen(page, 'menuLaporanPesananPbf').getByText('Baru')).toHaveCount(0);
});

test('an open order that was refused meanwhile says so after a while, and what the wholesaler wrote about it can be read', async ({
  page,
  office,
}) => {
  office.reset(() => '2027-05-03 08:00:00');
  await page.clock.install({ time: new Date('2027-05-03T08:00:00+07:00') });
  office.do('wholesale-order', { a: '101', no: 'PO-1', status: 1 });
  await signedIn(page, office, 'budi');
  const detail = await openOrder(page, 'PO-1');
  await expect(detail.getByRole('button', { name: 'Status Menunggu Konfirmasi' })).toBeVisible();
  const said = { text: 'Kosong. Mau merek lain?', createdAt: 0, read: false, appid: '101', user: { _id: '103', uid: '6', name: 'Hendra' } };
  realtime(office).push('messages/pbf/PO-1/list', said);
  office.do('order-becomes', { no: 'PO-1', status: 3 });
  await comeBack(page, '2027-05-03 08:10');
  await expect(detail.getByRole('button', { name: 'Status Pesanan Ditolak' })).toBeVisible();
  await expect(detail.getByText('Baru')).toBeVisible();

  await press(page, 'Kembali');
  const list = screen(page, 'menuLaporanPesananPbf');
  await expect(list.getByRole('button', { name: 'Tanggal awal 01 Mei 2027' })).toBeVisible();
  const row = list.getByRole('button', { name: 'Tanya PBF' }).first();
  await expect(list.getByText('Baru').first()).toBeVisible();
  await row.click();
  await expect(page.getByText(said.text)).toBeVisible();
});

test('a wrong code says so; the right one moves the order on, and the order shows it', async ({ page, office }) => {
  for (const no of ['PO-1', 'PO-2']) office.do('wholesale-order', { a: '101', no });
  await signedIn(page, office, 'budi');
  const detail = await openOrder(page, 'PO-1');
  await press(page, 'Verifikasi OTP');
  await press(page, 'Iya');
  const form = screen(page, 'menuVerifikasiOTPPbf');
  const submit = async (code: string) => {
    await form.getByLabel('Masukkan OTP').fill(code);
    await form.getByRole('button', { name: 'Verifikasi', exact: true }).click();
  };
  await submit('SALAH');
  await expect(page.getByText('Kode OTP salah.')).toBeVisible();
  await press(page, 'OK');
  expect(office.bodies('request-otp-kelvo')).toHaveLength(1);
  await submit(String(office.do('order-code', { a: '101', no: 'PO-1' })));
  await expect(page.getByText('Berhasil melakukan verifikasi OTP')).toBeVisible();
  await press(page, 'OK');
  await expect(detail.getByText('Menunggu Konfirmasi')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Verifikasi OTP' })).toHaveCount(0);
  await press(page, 'Kembali');
  await expect(screen(page, 'menuLaporanPesananPbf').getByRole('button', { name: /^PO-1/ })).toBeVisible();

  // nobody answers, but the order has gone on
  await openOrder(page, 'PO-2');
  await press(page, 'Verifikasi OTP');
  await press(page, 'Iya');
  await expect.poll(() => office.do('order-code', { a: '101', no: 'PO-2' })).toBeDefined();
  office.trouble({ match: 'submit-verifikasi-otp', does: 'answer-lost' });
  await submit(String(office.do('order-code', { a: '101', no: 'PO-2' })));
  await expect(page.getByText('Pesanan sudah diverifikasi.')).toBeVisible();
  await press(page, 'OK');
  await expect(detail.getByText('Menunggu Konfirmasi')).toBeVisible();
});

test('an order without items, or one that cannot be read, shows a text; a lost answer can be asked for again', async ({ page, office }) => {
  office.do('wholesale-order', { a: '101', no: 'PO-1' });
  await signedIn(page, office, 'budi');
  const answer = (data: string) =>
    office.trouble({ match: 'LapPbfDetailPesananObat', does: 'answer', body: { data: { LapPbfDetailPesananObat: { status: 1, data } } } });
  for (const data of ['{"popstatus":1,"obats":[]}', '{"obats":null}', '{"obats":[null]}', 'null', '<html>']) {
    answer(data);
    const detail = await openOrder(page, 'PO-1');
    await expect(detail.getByText('[EQK003] Tidak ada data yang ditemukan')).toBeVisible();
    await press(page, 'Kembali');
  }
  office.trouble({ match: 'LapPbfDetailPesananObat', does: 'lost' });
  office.trouble({ match: 'LapPbfDetailPesananObat', does: 'answer', body: { data: { LapPbfDetailPesananObat: null } } });
  const detail = await openOrder(page, 'PO-1');
  for (let tries = 0; tries < 2; tries++) {
    await expect(detail.getByText(/^\[EQK002\]/)).toBeVisible();
    await detail.getByRole('button', { name: 'Coba lagi' }).click();
  }
  await expect(detail.getByText('Informasi Pembayaran')).toBeVisible();
  const log = { status: 1, data: '{"detail":[null]}' };
  office.trouble({ match: 'LapPbfDetailStatus', does: 'answer', body: { data: { LapPbfDetailStatus: log } } });
  await detail.getByRole('button', { name: /^Status/ }).click();
  await expect(page.getByText(/^\[EQK005\]/)).toBeVisible();
  await press(page, 'Kembali');

  // one without a date takes no others with it
  await press(page, 'Kembali');
  const list = JSON.stringify({ list: [{ popid: 9, popno: 'PO-9', popstatus: 1 }] });
  const body = { data: { LapPbfPesananObat: { status: 1, data: list } } };
  // a search that is answered at once is asked for again
  office.trouble({ match: 'LapPbfPesananObat', does: 'answer', body, times: 2 });
  await screen(page, 'menuLaporanPesananPbf')
    .getByPlaceholder(/^Cari No/)
    .fill('po-9');
  await page.keyboard.press('Enter');
  await expect(screen(page, 'menuLaporanPesananPbf').getByRole('button', { name: /^PO-9/ })).toBeVisible();
});

test('who has no right to the orders is taken home before anything is asked or written', async ({ page, office }) => {
  office.do('wholesale-order', { a: '101', no: 'PO-1' });
  await signedIn(page, office, 'siti');
  for (const name of ['menuLaporanPesananPbf', 'menuChatPesananPbf']) {
    const data = { popno: 'PO-1', poptanggal: '', popstatus: 1, appid_pbf: '103', appid_pel: '101' };
    await open(page, 'Home', { screen: name, params: name === 'menuChatPesananPbf' ? { data, appid: '101', apjenis: 1 } : undefined });
    await expect(page.getByText('Anda tidak memiliki akses menu ini!')).toBeVisible();
    await press(page, 'OK');
    await expect(screen(page, 'screenDashboard')).toBeVisible();
  }
  expect([...office.bodies('LapPbf'), ...office.bodies('set-notif-chatpbf')]).toEqual([]);
  expect(realtime(office).get('messages/pbf/PO-1')).toBeNull();
});

test('orders are searched, filtered and paged; what wholesalers offer leads to the guide', async ({ page, office }) => {
  for (let at = 1; at <= 7; at++) office.do('wholesale-order', { a: '101', no: `PO-${at}`, status: at < 7 ? 1 : 11 });
  await signedIn(page, office, 'budi');
  office.trouble({ match: 'LapPbfPesananObat', does: 'lost' });
  await open(page, 'Home', { screen: 'menuLaporanPesananPbf' });
  const list = screen(page, 'menuLaporanPesananPbf');
  await list.getByRole('button', { name: 'Coba lagi' }).click();
  await press(page, 'Filter');
  for (const status of ['Verifikasi OTP', 'Pembayaran Berhasil']) await page.getByRole('checkbox', { name: status }).click();
  await press(page, 'Cari Data Order');
  await expect(list.getByRole('button', { name: /^PO-7/ })).toHaveCount(0);
  await list.getByPlaceholder(/^Cari No/).fill('po-');
  await page.keyboard.press('Enter');
  await expect(list.getByRole('button', { name: /^PO-/ })).toHaveCount(6);
  const asked = () => JSON.parse(office.bodies('LapPbfPesananObat').at(-1).variables.input) as object;
  // the last one in sight comes again: else a colleague has taken others out
  const further = { offset: 4, limit: 5, dummy: 1, carimobile: 'po-', listStatus: [1, 2, 3, 5, 6, 7, 8, 9, 10] };
  await expect.poll(asked).toMatchObject(further);

  await open(page, 'Home', { screen: 'PesanObatOnlinePbf' });
  const offers = screen(page, 'PesanObatOnlinePbf');
  await offers
    .getByRole('button', { name: /Diskon 25%/ })
    .first()
    .click();
  await expect(page.getByText('1. Login ke Aplikasi Ravika versi Web')).toBeVisible();
});

test('an offer that has ended is shown no longer than until the server has answered', async ({ page, office }) => {
  const data = [{ obatnama: 'Promo kemarin', obatsatuan1: { sonama11: 'Strip', obathargajual11: 9000 } }];
  office.trouble({ match: 'PbfPesanObatLoad', does: 'answer', body: { data: { PbfPesanObatLoad: { status: 1, data } } } });
  office.trouble({ match: 'PbfPesanObatLoad', does: 'late', ms: 1500 });
  await signedIn(page, office, 'budi');
  const offers = screen(page, 'PesanObatOnlinePbf');
  const old = offers.getByText('Promo kemarin');
  await open(page, 'Home', { screen: 'PesanObatOnlinePbf' });
  await expect(old).toBeVisible();
  await press(page, 'Beranda');
  await expect(offers).toHaveCount(0);
  await open(page, 'Home', { screen: 'PesanObatOnlinePbf' });
  await expect(old).toBeVisible();
  await expect(old).toHaveCount(0);
  await expect(offers.getByText(/^Diskon/).first()).toBeVisible();
});
