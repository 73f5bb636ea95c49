import type { Page } from '@playwright/test';

import { realtime } from '@backoffice/cloud/realtime';
import type { Office } from '@backoffice/server/office';
import { recordsOf, type Visit, visits } from '@backoffice/trainer/visits';
import { setBalance } from '@backoffice/world/balance';
import { cash, plus } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';
import { tglSpasi } from '#/core/format/dates';

import { fillCart } from './cart';
import { comeBack, expect, open, screen, signedIn, test } from './office';

const [wallet, coins] = [21, 22];
/** A refusal that tells nothing of an order. */
const busy = { status: 0, message: 'Sibuk' };
const newest = (office: Office): Visit => visits(office.world).at(-1)!;
const trainerIs = (office: Office, uid: number) => {
  const all = realtime(office, 'pela').get('driver') as Record<string, { status: string }>;
  return Object.entries(all).find(([key]) => key.startsWith(`${uid}&&`))![1].status;
};
/** How a visit stands: in the back office, for the trainer's app, and for ours. */
const standing = (office: Office, visit: Visit) => {
  const database = realtime(office, 'pela');
  const { trainer, outlet } = recordsOf(visit);
  return [visit.ordstatus, ...[trainer, outlet].map((path) => Number(database.get(`${path}/ordstatus`)))];
};

/** How many orders the phone still has to look after. */
const kept = (page: Page) => page.evaluate(() => Object.keys(localStorage).filter((key) => key.startsWith('orderTrainer_')).length);

/** Fills in the order and comes to the trainers. */
async function wish(page: Page) {
  const form = screen(page, 'menuOrderTrainer');
  await form.getByRole('button', { name: 'Lanjutkan' }).click();
  await expect(page.getByText('Harap isi Tanggal Training')).toBeVisible();
  await form.getByRole('button', { name: 'Tanggal' }).click();
  const start = new Date(Date.now() + 3 * 86_400_000).toISOString().slice(0, 10);
  const calendar = page.getByRole('dialog', { name: 'Tanggal dan jam' });
  await calendar.getByLabel('Tanggal dan jam').fill(`${start}T10:00`);
  await calendar.getByRole('button', { name: 'OK' }).click();
  await form.getByRole('button', { name: 'Titik Lokasi Alamat' }).click();
  const map = screen(page, 'menuPilihLokasi');
  await expect(map).toBeVisible();
  // a warning about the form doesn't cover the map's title
  expect(await page.getByRole('alert').count()).toBe(0);
  await map.getByLabel('Ketik Alamat Anda').fill('gejayan');
  await page.keyboard.press('Enter');
  await expect(map.getByText('Jl. Gejayan No. 1, Sleman')).toBeVisible();
  await map.getByRole('button', { name: 'Pilih lokasi ini' }).click();
  await form.getByLabel('Alamat', { exact: true }).fill('Apotek Sehat, lantai 2');
  await form.getByLabel('No. Telp').fill('0812-3456-7890');
  await form.getByRole('button', { name: 'Lanjutkan' }).click();
}

async function book(page: Page, name: string) {
  await screen(page, 'menuListTrainer').getByRole('button', { name }).click();
  await page.getByRole('button', { name: 'Ya', exact: true }).click();
}

test('a trainer is booked once although the answer got lost, accepts, is paid from coins, wallet and QRIS, and talks', async ({
  page,
  office,
}) => {
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuOrderTrainer' });
  await wish(page);
  const list = screen(page, 'menuListTrainer');
  // the nearest first, and nobody who is away
  await expect(list.getByRole('button', { name: /Biaya Transportasi/ })).toHaveCount(3);
  await expect(list.getByRole('button', { name: /Biaya Transportasi/ }).first()).toContainText('Dimas Prakoso');
  office.trouble({ match: 'tambahOrder', does: 'answer-lost' });
  const before = visits(office.world).length;
  await book(page, 'Dimas Prakoso');
  await expect(page.getByText('Mungkin sudah tersimpan.')).toBeVisible();
  // another trainer, while nobody can tell whether the first one is booked
  office.trouble({ match: 'lapOrderDetailTrainer', does: 'answer', body: { data: { lapOrderDetailTrainer: busy } } });
  await book(page, 'Bagus Wicaksono');
  await expect.poll(() => office.bodies('lapOrderTrainer')).toHaveLength(1);
  // also when the user goes back and begins anew
  await list.getByRole('button', { name: 'Kembali' }).click();
  await screen(page, 'menuOrderTrainer').getByRole('button', { name: 'Lanjutkan' }).click();
  await book(page, 'Dimas Prakoso');
  await expect(screen(page, 'menuRincianOrderKolvan').getByText('Menunggu jawaban trainer')).toBeVisible();
  expect(visits(office.world)).toHaveLength(before + 1);
  const visit = newest(office);
  expect(standing(office, visit)).toEqual([0, 0, 0]);
  expect(trainerIs(office, 501)).toBe('offline');

  office.do('visit-becomes', { ordno: visit.ordno, status: 5 });
  const detail = screen(page, 'menuLapOrderDetailTrainer');
  await expect(detail.getByText('Menunggu Pembayaran')).toBeVisible();

  // 285.000 to pay
  const books = booksAt(office.world, '101');
  setBalance(office.world, coins, 30_000);
  setBalance(office.world, wallet, 50_000);
  await detail.getByRole('button', { name: 'Pembayaran', exact: true }).click();
  const payment = screen(page, 'menuPembayaranTrainer');
  await payment.getByRole('switch', { name: 'Gunakan Saldo Tikro' }).click();
  await payment.getByRole('switch', { name: 'Gunakan Saldo Dompi' }).click();
  await expect(payment.getByText('205.000')).toBeVisible();
  const qris = payment.getByRole('button', { name: 'QRIS' });
  await qris.click();
  const ok = page.getByRole('dialog', { name: 'Verifikasi' }).getByRole('button', { name: 'OK' }).first();
  const password = page.getByLabel('Password', { exact: true });
  await password.fill('salah');
  await ok.click();
  await expect(page.getByText('Password Salah, harap coba lagi')).toBeVisible();
  office.trouble({ match: 'verifPassword', does: 'answer', body: { data: { verifPassword: { status: null } } } });
  await password.fill('rahasia');
  await ok.click();
  await expect(page.getByText('Terjadi kesalahan saat verif password')).toBeVisible();
  await ok.click();
  const checkout = screen(page, 'menuKonfirmasiPembayaranTrainer');
  await expect(checkout.getByText('205.000')).toBeVisible();
  expect([visit.ordtikro, visit.orddompi]).toEqual([30_000, 50_000]);

  // the coins are kept after all
  await checkout.getByRole('button', { name: 'Kembali' }).click();
  await payment.getByRole('switch', { name: 'Gunakan Saldo Tikro' }).click();
  await qris.click();
  await password.fill('rahasia');
  await ok.click();
  await expect(checkout.getByText('235.000')).toBeVisible();
  expect([visit.ordtikro, visit.orddompi]).toEqual([0, 50_000]);
  office.trouble({ match: 'checkout-qris', does: 'answer-lost' });
  await checkout.getByRole('button', { name: 'Bayar dengan QRIS' }).click();
  const trouble = page.getByRole('dialog', { name: 'Terjadi Kesalahan' }).getByRole('button', { name: 'OK' }).first();
  await trouble.click();
  // nobody can tell whether there is a code
  office.trouble({ match: 'lapOrderDetailTrainer', does: 'answer', body: { data: { lapOrderDetailTrainer: busy } } });
  await checkout.getByRole('button', { name: 'Bayar dengan QRIS' }).click();
  await trouble.click();
  await checkout.getByRole('button', { name: 'Bayar dengan QRIS' }).click();
  await expect(detail.getByText('Kode QRIS')).toBeVisible();
  expect(office.bodies('checkout-qris')).toHaveLength(1);
  office.do('visit-paid', { ordno: visit.ordno });
  expect(cash(books).get(wallet)).toBe(0);
  // nobody pays it twice
  await expect(detail.getByText('Order Diterima')).toBeVisible();
  await expect(detail.getByText('Kode QRIS')).toHaveCount(0);

  await detail.getByRole('button', { name: 'Chat' }).click();
  office.do('trainer-says', { ordno: visit.ordno, text: 'Saya di jalan' });
  const chat = screen(page, 'ChatOrder');
  await expect(chat.getByText('Saya di jalan')).toBeVisible();
  await chat.getByLabel('Pesan').fill('Baik, kami tunggu');
  await chat.getByRole('button', { name: 'Kirim' }).click();
  await expect(chat.getByText('Baik, kami tunggu')).toHaveCount(1);
  const messages = JSON.stringify(realtime(office, 'pela').get('messages'));
  expect(messages.match(/Baik, kami tunggu/g)).toHaveLength(2);

  office.do('visit-becomes', { ordno: visit.ordno, status: 4 });
  expect(cash(books).get(wallet)).toBe(50_000);
});

test('an order that never came, or was taken back, is made anew, and only while the trainer has time', async ({ page, office }) => {
  const all = visits(office.world);
  const ordered = () => office.bodies('tambahOrder').map(({ variables }) => variables as Visit);
  /** Another phone books a trainer, with a number that this one has got as well. */
  const bookedElsewhere = (booked: Partial<Visit>) => all[all.push({ ...all[0]!, ordid: all.length + 1, ordstatus: 0, ...booked }) - 1]!;
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuOrderTrainer' });
  await wish(page);
  office.trouble({ match: 'getPartnerInfo', does: 'lost' });
  await book(page, 'Dimas Prakoso');
  await expect(page.getByText('Terjadi kesalahan saat get info partner')).toBeVisible();
  const number = `KLV${office.world.today.replaceAll('-', '').slice(2)}0004`;
  bookedElsewhere({ ordno: number, uid_asal: 2 });
  office.trouble({ match: 'tambahOrder', does: 'lost' });
  await book(page, 'Dimas Prakoso');
  await expect(page.getByText('Mungkin sudah tersimpan.')).toBeVisible();
  const { ordno, ordtanggal_terima, ordtanggal_selesai } = ordered()[0]!;
  expect(ordno).not.toBe(number);
  const other = bookedElsewhere({ ordno, uid_tujuan: 503 });
  office.trouble({ match: 'tambahOrder', does: 'answer-lost' });
  await book(page, 'Dimas Prakoso');
  await expect.poll(() => newest(office).uid_tujuan).toBe(501);

  office.trouble({ match: 'updateOrderDitolak', does: 'answer-lost' });
  await book(page, 'Ayu Kartika');
  await expect.poll(() => newest(office).ordstatus).toBe(2);
  const visit = bookedElsewhere({ ordno: 'KLV1', uid_asal: 2, uid_tujuan: 501, ordtanggal_terima, ordtanggal_selesai });
  await book(page, 'Dimas Prakoso');
  await expect(page.getByText('Trainer sudah memiliki jadwal')).toBeVisible();
  visit.ordstatus = 2;
  await book(page, 'Dimas Prakoso');
  await expect(screen(page, 'menuRincianOrderKolvan').getByText('Menunggu jawaban trainer')).toBeVisible();
  expect(standing(office, newest(office))).toEqual([0, 0, 0]);
  await page.reload();
  await expect.poll(() => kept(page)).toBe(1);
  expect(other.ordstatus).toBe(0);
});

test('a trainer who does not answer in time is free again, and both records say so', async ({ page, office }) => {
  realtime(office, 'pela').set('order/time', 3000);
  await signedIn(page, office, 'budi');
  office.trouble({ match: 'loadBiayaTraining', does: 'answer', body: { data: { loadBiayaTraining: { status: 1, data: {} } } } });
  await open(page, 'Home', { screen: 'menuOrderTrainer' });
  await screen(page, 'menuOrderTrainer').getByRole('button', { name: 'Ulangi Proses' }).click();
  office.trouble({ match: 'distancematrix', does: 'lost', times: 3 });
  await wish(page);
  // how far they are isn't known: that doesn't mean that there are none
  await screen(page, 'menuListTrainer').getByRole('button', { name: 'Ulangi Proses' }).click();
  office.trouble({ match: 'updateOrderDitolak', does: 'answer-lost' });
  await book(page, 'Ayu Kartika');
  const report = screen(page, 'menuLapOrderTrainer');
  await expect(report.getByRole('radio', { name: 'Order Ditolak' })).toBeChecked({ timeout: 20_000 });
  await expect(report.getByText(newest(office).ordno)).toBeVisible();
  expect(standing(office, newest(office))).toEqual([2, 2, 2]);
  expect(trainerIs(office, 502)).toBe('online');
});

test('an order that waits when the app is closed is taken up again, also one that the trainer never heard of', async ({ page, office }) => {
  realtime(office, 'pela').set('order/time', 3000);
  await signedIn(page, office, 'budi');
  const isRejected = async () => {
    await page.reload();
    await expect(page.getByText(`Order trainer ${newest(office).ordno} ditolak.`)).toBeVisible({ timeout: 20_000 });
    expect(newest(office).ordstatus).toBe(2);
    expect(trainerIs(office, 502)).toBe('online');
  };
  await open(page, 'Home', { screen: 'menuOrderTrainer' });
  await wish(page);
  await book(page, 'Ayu Kartika');
  await expect(screen(page, 'menuRincianOrderKolvan').getByText('Menunggu jawaban trainer')).toBeVisible();
  await isRejected();
  expect(standing(office, newest(office))).toEqual([2, 2, 2]);

  await open(page, 'Home', { screen: 'menuOrderTrainer' });
  await wish(page);
  office.trouble({ match: 'tambahOrder', does: 'answer-lost' });
  await book(page, 'Ayu Kartika');
  await expect(page.getByText('Mungkin sudah tersimpan.')).toBeVisible();
  await isRejected();
});

test('a visit that is accepted while the cashier sells is told, and the cart stays', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuOrderTrainer' });
  await wish(page);
  await book(page, 'Bagus Wicaksono');
  await expect(screen(page, 'menuRincianOrderKolvan').getByText('Menunggu jawaban trainer')).toBeVisible();
  // somebody sets the phone's clock: the trainer's minute isn't over
  await page.evaluate((now) => (Date.now = () => now), Date.now() + 30 * 86_400_000);
  await page.waitForTimeout(1500);
  await open(page, 'Home', { screen: 'menuTransPenjualanObat' });
  await fillCart(page, office, { PCT500: 2 });
  office.do('visit-becomes', { ordno: newest(office).ordno, status: 5 });
  await expect(page.getByText(`Trainer menerima order ${newest(office).ordno}.`)).toBeVisible();
  await expect(screen(page, 'menuTransPenjualanObat').getByText('Paracetamol 500 mg')).toBeVisible();
  await page.getByRole('button', { name: 'Lihat' }).click();
  await expect(screen(page, 'menuLapOrderDetailTrainer').getByText('Menunggu Pembayaran')).toBeVisible();
});

test('a visit is cancelled from either side, extended and closed; both records follow, also after a lost answer', async ({
  page,
  office,
}) => {
  const visit = visits(office.world)[0]!;
  const become = async (status: number) => {
    office.do('visit-becomes', { ordno: visit.ordno, status });
    await open(page, 'Home', { screen: 'menuLapOrderTrainer' });
    await open(page, 'Home', { screen: 'menuLapOrderDetailTrainer', params: { ordno: visit.ordno, ordstatus: status } });
  };
  await signedIn(page, office, 'budi');
  const detail = screen(page, 'menuLapOrderDetailTrainer');
  const report = screen(page, 'menuLapOrderTrainer');

  await become(1);
  await detail.getByRole('button', { name: 'Batalkan Order' }).click();
  const send = page.getByRole('button', { name: 'Kirim' });
  await send.click();
  await expect(page.getByText('Alasan tidak boleh kosong!')).toBeVisible();
  await page.getByLabel('Alasan', { exact: true }).fill('Toko tutup');
  office.trouble({ match: 'traRequestPembatalan', does: 'answer-lost' });
  await send.click();
  await expect(report.getByRole('radio', { name: 'Order Diterima' })).toBeChecked();
  expect(standing(office, visit)).toEqual([8, 8, 8]);

  await become(1);
  await detail.getByRole('button', { name: 'Batalkan Order' }).click();
  await page.getByLabel('Alasan', { exact: true }).fill('Toko tutup');
  office.trouble({ match: 'traRequestPembatalan', does: 'lost' });
  await send.click();
  await expect(page.getByText(/^MMM008/)).toBeVisible();
  // the server only gets round to it now
  visit.ordstatus = 8;
  await expect.poll(() => standing(office, visit)).toEqual([8, 8, 8]);

  await become(7);
  await detail.getByRole('button', { name: 'Terima Pengajuan Pembatalan' }).click();
  // for a while nobody can tell whether it was done
  office.trouble({ match: 'updateOrderAccBatal', does: 'answer-lost' });
  office.trouble({ match: 'lapOrderDetailTrainer', does: 'lost' });
  await page.getByRole('button', { name: 'IYA' }).click();
  await expect(detail.getByText('Order Dibatalkan')).toBeVisible();
  await expect.poll(() => standing(office, visit)).toEqual([4, 4, 4]);

  await become(6);
  await detail.getByRole('button', { name: 'Terima Selesai' }).click();
  await page.getByRole('button', { name: 'OK', exact: true }).first().click();
  await expect(report.getByRole('radio', { name: 'Order Selesai', exact: true })).toBeChecked();
  expect(standing(office, visit)).toEqual([3, 3, 3]);

  await become(1);
  await detail.getByRole('button', { name: 'Tambah Jam' }).click();
  const dialog = page.getByRole('dialog', { name: 'Tambah Jam' });
  await dialog.getByRole('button', { name: 'Tambah Jam' }).click();
  await dialog.getByRole('button', { name: 'Tambah', exact: true }).click();
  office.trouble({ match: 'extendOrder', does: 'answer-lost' });
  // and at first nobody tells which order it has become
  office.trouble({ match: 'lapOrderTrainer', does: 'lost' });
  await page.getByRole('button', { name: 'Ya', exact: true }).click();
  await page.getByRole('button', { name: 'Lihat' }).click();
  await expect(detail.getByText('Menunggu Konfirmasi')).toBeVisible();
  expect(newest(office)).toMatchObject({ ordjarak: 3, ordstatus: 0 });
  expect(standing(office, newest(office))).toEqual([0, 0, 0]);
  await expect.poll(() => standing(office, visit)).toEqual([3, 3, 3]);
  // who doesn't hear of the yes doesn't pay, and is blocked
  office.do('visit-becomes', { ordno: newest(office).ordno, status: 5 });
  await expect(detail.getByText('Menunggu Pembayaran')).toBeVisible();

  // the report shows the orders that stand like the one that the user comes from, each time
  const unpaid = report.getByRole('radio', { name: 'Menunggu Pembayaran' });
  await detail.getByRole('button', { name: 'Kembali' }).click();
  await expect(unpaid).toBeChecked();
  await report.getByRole('radio', { name: 'Semua' }).click();
  await report.getByText(newest(office).ordno).click();
  await detail.getByRole('button', { name: 'Kembali' }).click();
  await expect(unpaid).toBeChecked();

  // it stays open over night
  const tomorrow = plus(office.world.today, 1);
  await comeBack(page, `${tomorrow} 08:00`);
  for (const end of ['awal', 'akhir'])
    await expect(report.getByRole('button', { name: `Tanggal ${end} ${tglSpasi(tomorrow)}` })).toBeVisible();
});

test('what became of a change is not asked for ever when the clock was wrong', async ({ page, office }) => {
  const { ordno } = visits(office.world)[0]!;
  office.do('visit-becomes', { ordno, status: 1 });
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuLapOrderDetailTrainer', params: { ordno, ordstatus: 1 } });
  await page.evaluate((now) => (Date.now = () => now), Date.now() + 30 * 86_400_000);
  await screen(page, 'menuLapOrderDetailTrainer').getByRole('button', { name: 'Batalkan Order' }).click();
  await page.getByLabel('Alasan', { exact: true }).fill('Toko tutup');
  office.trouble({ match: 'traRequestPembatalan', does: 'lost' });
  await page.getByRole('button', { name: 'Kirim' }).click();
  await expect(page.getByText(/^MMM008/)).toBeVisible();
  expect(await kept(page)).toBe(1);
  await page.reload();
  await expect.poll(() => kept(page)).toBe(0);
});

test('a visit that is paid before the database is reached is seen as paid', async ({ page, office }) => {
  const visit = visits(office.world)[0]!;
  office.do('visit-becomes', { ordno: visit.ordno, status: 5 });
  office.trouble({ match: 'signInWithPassword', does: 'late', ms: 3000, times: 2 });
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuLapOrderDetailTrainer', params: { ordno: visit.ordno, ordstatus: 5 } });
  const detail = screen(page, 'menuLapOrderDetailTrainer');
  await expect(detail.getByText('Menunggu Pembayaran')).toBeVisible();
  // its time ends while it is looked at
  visit.ordtanggal_selesai = office.world.now;
  office.do('visit-paid', { ordno: visit.ordno });
  await expect(detail.getByText('Order Diterima')).toBeVisible();
  await expect(detail.getByRole('button', { name: 'Tambah Jam' })).toBeVisible();
});

test("a provider's page closes by itself once the visit is paid, and not without a question before", async ({ page, office }) => {
  const visit = visits(office.world)[0]!;
  office.do('visit-becomes', { ordno: visit.ordno, status: 5 });
  await signedIn(page, office, 'budi');
  const bill = { ordno: visit.ordno, total_biaya: 295_000, uid_tujuan: visit.uid_tujuan, utglreg: '2023-11-20 14:03:11' };
  await open(page, 'Home', { screen: 'menuKonfirmasiPembayaranTrainer', params: { ...bill, metode: 'dana' } });
  await screen(page, 'menuKonfirmasiPembayaranTrainer').getByRole('button', { name: 'Bayar dengan DANA' }).click();
  const provider = screen(page, 'menuEwalletWebview');
  await provider.getByRole('button', { name: 'Tutup' }).click();
  await page.getByRole('button', { name: 'Tidak', exact: true }).click();
  await expect(provider).toBeVisible();
  office.do('visit-paid', { ordno: visit.ordno });
  await expect(screen(page, 'menuLapOrderDetailTrainer').getByText('Order Diterima')).toBeVisible();
});

test('a balance that falls while the password is typed pays nothing', async ({ page, office }) => {
  const visit = visits(office.world)[0]!;
  office.do('visit-becomes', { ordno: visit.ordno, status: 5 });
  setBalance(office.world, wallet, 300_000);
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuLapOrderDetailTrainer', params: { ordno: visit.ordno, ordstatus: 5 } });
  await screen(page, 'menuLapOrderDetailTrainer').getByRole('button', { name: 'Pembayaran', exact: true }).click();
  const payment = screen(page, 'menuPembayaranTrainer');
  await payment.getByRole('switch', { name: 'Gunakan Saldo Dompi' }).click();
  await payment.getByRole('button', { name: 'Bayar' }).click();
  await page.getByLabel('Password', { exact: true }).fill('rahasia');
  // the wallet is paid out on another phone
  setBalance(office.world, wallet, 50_000);
  await page.getByRole('dialog', { name: 'Verifikasi' }).getByRole('button', { name: 'OK' }).first().click();
  await expect(page.getByText('Saldo Anda berubah.')).toBeVisible();
  expect(office.bodies('checkout')).toEqual([]);
});

test('nothing is paid by QRIS before its minimum is known', async ({ page, office }) => {
  const { ordno, uid_tujuan } = visits(office.world)[0]!;
  office.trouble({ match: 'eWalletMinPembayaran', does: 'late', ms: 2000 });
  await signedIn(page, office, 'budi');
  const bill = { ordno, uid_tujuan, total_biaya: 1000, utglreg: '2023-11-20 14:03:11' };
  await open(page, 'Home', { screen: 'menuPembayaranTrainer', params: bill });
  await screen(page, 'menuPembayaranTrainer').getByRole('button', { name: 'QRIS' }).click();
  await expect(page.getByText('Minimal pembayaran QRIS harus 1500')).toBeVisible();
});
