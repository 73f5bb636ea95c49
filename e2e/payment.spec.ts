import type { Locator, Page } from '@playwright/test';

import type { Office } from '@backoffice/server/office';
import { papersOf, stockOf } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';
import { openShift, startShift } from '@backoffice/world/shifts';

import { chooseCustomer, fillCart } from './cart';
import { expect, nextCode, open, press, scan, screen, signedIn, test } from './office';
import { become, openTill, receipt as preview, till } from './payment';

/** 47,500 in the cart, and the payment screen open. */
async function payCart(page: Page, office: Office, customer?: string, ...others: string[]) {
  await signedIn(page, office, 'budi', ...others);
  await openTill(page);
  const counter = screen(page, till);
  if (customer) await chooseCustomer(page, office, customer);
  await fillCart(page, office, { PCTSIR: 1, SLPKLT: 2 });
  await counter.getByRole('button', { name: 'Bayar 47.500' }).click();
  return screen(page, 'menuTransPenjualanObatbatchV2BayarCepat');
}

/** "Tunai", and the question after it. */
async function payCash(page: Page) {
  await page.getByText('TUNAI', { exact: true }).last().click();
  await press(page, 'Ya');
}

const booksOf = (office: Office) => booksAt(office.world, '101');
const salesIn = (office: Office) => papersOf(booksOf(office), ['sale']).length;

const cartSize = (page: Page) => page.evaluate(() => ravika.store.getState().transaksipenjualanReducer.cart.length);

test('cash is taken, the sale saved once, and its receipt printed', async ({ page, office }) => {
  const payment = await payCart(page, office);
  await payment.getByRole('button', { name: '10.000', exact: true }).click();
  await payment.getByText('TUNAI', { exact: true }).click();
  await expect(page.getByText('Total pembayaran kurang!')).toBeVisible();
  await press(page, 'OK');

  // what is typed takes the place of a note
  for (const key of ['4', '8', '000']) await payment.getByRole('button', { name: key, exact: true }).click();
  await expect(payment.getByLabel('Kembalian 500')).toBeVisible();
  await payment.getByRole('button', { name: '50.000', exact: true }).click();
  await expect(payment.getByLabel('Kembalian 2.500')).toBeVisible();
  // the keypad covers no total where another app shares the display, nor on a phone held sideways
  const upright = page.viewportSize()!;
  for (const [width, height] of [
    [360, 440],
    [740, 360],
  ] as const) {
    await page.setViewportSize({ width, height });
    await expect(payment.getByRole('button', { name: 'Total 47.500' })).toBeInViewport({ ratio: 1 });
  }
  await page.setViewportSize(upright);
  const books = booksOf(office);
  const sirup = { before: stockOf(books, 3, 1), name: books.items.get(3)!.obatnama };
  const before = office.received.length;
  // two thumbs at once: the sale isn't saved behind another payment
  const cash = await payment.getByText('TUNAI', { exact: true }).elementHandle();
  await payment.getByText('NON TUNAI').evaluate((other, first) => [first!, other].forEach((one) => (one as HTMLElement).click()), cash);
  await expect(page.getByRole('dialog', { name: 'Konfirmasi Penjualan' })).toBeVisible();
  await expect(payment).toHaveCount(1);
  await press(page, 'Ya');

  const receipt = screen(page, preview);
  await expect(receipt.getByText(sirup.name)).toBeVisible();
  await expect(receipt.getByText('2,500.00', { exact: true })).toBeVisible();
  const steps = office.received.slice(before).map(({ name }) => name.replace('POST ', ''));
  expect(steps.filter((name) => /log-user|upload-json|bayarpenjualan/.test(name)).slice(0, 3)).toEqual([
    '/main/log-user/create-baru',
    '/sales/sys/upload-json',
    '/sales/appenjualanobat-batch/bayarpenjualan-v3',
  ]);
  expect(await cartSize(page)).toBe(0);
  expect(stockOf(books, 3, 1)).toBe(sirup.before - 1);

  await receipt.getByText('Cetak').click();
  await screen(page, 'menuTransPenjObatbatchV2Cetak').getByLabel('Pilih RPP02N').click();
  await press(page, 'Ya');
  await expect(page.getByLabel('Struk tercetak')).toContainText('2,500.00');
});

test('what is scanned once the payment has begun goes into its cart, or is told, and never into the next one', async ({ page, office }) => {
  const payment = await payCart(page, office);
  await payment.getByRole('button', { name: '50.000', exact: true }).click();
  // it is no part of a number that is being typed
  const number = payment.getByLabel('No. Faktur Pajak');
  await number.fill('010');
  await page.waitForTimeout(600);
  await scan(page, '8991234000005');
  await expect(number).toHaveValue('010');
  await payment.getByText('TUNAI', { exact: true }).click();
  await expect(page.getByRole('dialog', { name: 'Konfirmasi Penjualan' })).toBeVisible();
  await scan(page, '8991234000001');
  await press(page, 'Batal');
  await nextCode(page);
  await scan(page, '8991234000002');
  await press(page, 'Kembali');
  await press(page, 'Ya');
  await expect.poll(() => cartSize(page)).toBe(5);

  await screen(page, till)
    .getByRole('button', { name: /^Bayar / })
    .click();
  await payment.getByRole('button', { name: '100.000', exact: true }).click();
  await payment.getByText('TUNAI', { exact: true }).click();
  await expect(page.getByRole('dialog', { name: 'Konfirmasi Penjualan' })).toBeVisible();
  await scan(page, '8991234000001');
  office.trouble({ match: 'bayarpenjualan', does: 'late', ms: 1500 });
  await press(page, 'Ya');
  await expect(page.getByRole('dialog', { name: 'Loading...' })).toBeVisible();
  await nextCode(page);
  await scan(page, '8991234000002');
  await expect(page.getByText('8991234000001, 8991234000002 dipindai saat pembayaran: barangnya belum dijual.')).toBeVisible();
  await press(page, 'OK');
  await screen(page, preview).getByRole('button', { name: 'Batal' }).click();
  await expect(screen(page, till)).toContainText('Keranjang belanja anda kosong');
  expect(await cartSize(page)).toBe(0);
});

test('before a rounded sale is saved, the cashier reads that it can not be returned', async ({ page, office }) => {
  office.do('sale-settings', { a: '101', features: [82, 109], tax: 11 });
  await signedIn(page, office, 'budi');
  await openTill(page);
  await fillCart(page, office, { PCT500: 2 });
  await screen(page, till).getByRole('button', { name: 'Bayar 10.900' }).click();
  const payment = screen(page, 'menuTransPenjualanObatbatchV2BayarCepat');
  await payment.getByRole('button', { name: '50.000', exact: true }).click();
  await payment.getByText('TUNAI', { exact: true }).click();
  // down to the question at its end, also on a phone held sideways
  await page.setViewportSize({ width: 640, height: 360 });
  await expect(
    page.getByText(/^Faktur ini tidak bisa diretur .* yang Benar!\nApakah Anda yakin melanjutkan proses penjualan\?$/),
  ).toBeInViewport({ ratio: 1 });
});

test('when the network goes away the same sale goes out again; a refusal keeps the cart', async ({ page, office }) => {
  const payment = await payCart(page, office);
  await payment.getByRole('button', { name: '50.000', exact: true }).click();
  office.trouble({ match: 'bayarpenjualan', does: 'answer', body: { status: 0, message: 'Stok Salep Kulit 10 g tidak mencukupi.' } });
  await payCash(page);
  await expect(page.getByText('Stok Salep Kulit 10 g tidak mencukupi.')).toBeVisible();
  await press(page, 'OK');
  expect(await cartSize(page)).toBe(2);

  const stored = salesIn(office);
  office.trouble({ match: 'upload-json', does: 'lost' });
  office.trouble({ match: 'bayarpenjualan', does: 'answer-lost' });
  office.trouble({ match: 'StrukPenjualan', does: 'lost' });
  await payCash(page);
  await expect(page.getByText('Loading...')).toBeVisible();
  // without its receipt, too, the cashier knows that it is saved
  await expect(screen(page, preview).getByText(/^Penjualan PJ\d+ \(Rp 47.500\) sudah tersimpan$/)).toBeVisible();
  await screen(page, preview).getByText('Reload').click();
  await expect(screen(page, preview).getByText('2,500.00', { exact: true })).toBeVisible();
  const [first, second] = office.bodies('bayarpenjualan').slice(-2);
  expect(second).toEqual(first);
  expect(salesIn(office)).toBe(stored + 1);
});

test('sales that were being saved when the app closed are saved to their end, once, and each is told', async ({ page, office }) => {
  const payment = await payCart(page, office);
  const stored = salesIn(office);
  await payment.getByRole('button', { name: '50.000', exact: true }).click();
  office.trouble({ match: 'bayarpenjualan', does: 'answer-lost' });
  await payCash(page);
  await expect.poll(() => office.bodies('bayarpenjualan').length).toBe(1);
  // another one has waited since the morning
  await page.evaluate(() => {
    const key = Object.keys(localStorage).find((name) => name.includes('pembayaran_'))!;
    const [{ payment }] = JSON.parse(localStorage[key]);
    const earlier = localStorage[key].replaceAll(payment.ts, payment.ts.replace(/ .*/, ' 07:30:00.0000')).replaceAll(payment.start, '1');
    localStorage[key] = JSON.stringify([...JSON.parse(earlier), ...JSON.parse(localStorage[key])]);
  });
  office.trouble({ match: 'bayarpenjualan', does: 'late', ms: 3000 });
  await page.reload();
  await open(page, 'Home', { screen: till });
  // the next customer doesn't wait
  await expect(page.getByRole('dialog', { name: /^Menyelesaikan/ })).toBeVisible();
  await nextCode(page);
  await scan(page, '8991234000001');
  await expect(screen(page, preview).getByText('2,500.00', { exact: true })).toBeVisible();
  await expect(page.getByText(/^Penjualan berhasil disimpan: PJ\d+$/)).toBeVisible();
  await expect(page.getByText(/^Penjualan Rp 47.500 pukul .* berhasil disimpan: PJ\d+$/)).toBeVisible();
  expect(salesIn(office)).toBe(stored + 2);
  await press(page, 'OK');
  await screen(page, preview).getByRole('button', { name: 'Batal' }).click();
  await expect.poll(() => cartSize(page)).toBe(1);
});

test('a sale whose receipt nobody could read, since the app closed at once, is told again', async ({ page, office }) => {
  await page.clock.install();
  const payment = await payCart(page, office);
  const stored = salesIn(office);
  await payment.getByRole('button', { name: '50.000', exact: true }).click();
  await payment.getByText('TUNAI', { exact: true }).click();
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 500));
  await press(page, 'Ya');
  await expect(async () => {
    await page.clock.runFor(20);
    await expect(screen(page, preview)).toBeVisible({ timeout: 50 });
  }).toPass();
  await page.reload();
  await page.clock.resume();
  await open(page, 'Home', { screen: till });
  await expect(page.getByText(/^Penjualan berhasil disimpan: PJ\d+$/)).toBeVisible();
  expect(salesIn(office)).toBe(stored + 1);
});

test('after an answer of no use, and a refusal that may only mean that it is busy, the same sale goes out again', async ({
  page,
  office,
}) => {
  const payment = await payCart(page, office);
  const stored = salesIn(office);
  await payment.getByRole('button', { name: '50.000', exact: true }).click();
  office.trouble({ match: 'bayarpenjualan', does: 'answer-lost' });
  office.trouble({ match: 'bayarpenjualan', does: 'answer', body: { status: 0, message: 'Sedang diproses' } });
  await payCash(page);
  await expect(screen(page, preview).getByText('2,500.00', { exact: true })).toBeVisible({ timeout: 20_000 });
  expect(office.bodies('bayarpenjualan')).toHaveLength(3);
  expect(salesIn(office)).toBe(stored + 1);
});

test('a sale whose shift was closed elsewhere comes back with a word, as often as the app is opened, until it is paid', async ({
  page,
  office,
}) => {
  const payment = await payCart(page, office);
  const stored = salesIn(office);
  await payment.getByRole('button', { name: '50.000', exact: true }).click();
  office.trouble({ match: 'bayarpenjualan', does: 'lost' });
  await payCash(page);
  await expect.poll(() => office.bodies('bayarpenjualan').length).toBe(1);
  const changeShift = () => {
    const books = booksOf(office);
    const shift = openShift(books, 1)!;
    books.shifts.set(shift.shfid, { ...shift, shftutup: office.world.now });
    startShift(books, 1, office.world.now, 0);
  };
  changeShift();
  for (let opened = 0; opened < 2; opened++) {
    await page.reload();
    await open(page, 'Home', { screen: till });
    await expect(page.getByText(/47.500 pukul .* belum tersimpan/)).toBeVisible({ timeout: 20_000 });
    await press(page, 'OK');
  }
  await screen(page, till).getByRole('button', { name: 'Bayar 47.500' }).click();
  await payment.getByRole('button', { name: '50.000', exact: true }).click();
  // and once more, while the payment is open
  changeShift();
  await payCash(page);
  await expect(page.getByText(/^Shift sudah berganti/)).toBeVisible();
  await press(page, 'OK');
  await payCash(page);
  await expect(screen(page, preview).getByText('2,500.00', { exact: true })).toBeVisible();
  expect(salesIn(office)).toBe(stored + 1);
});

test('a sale that can never be sent comes back as it was, also after the app was closed', async ({ page, office }) => {
  const payment = await payCart(page, office, 'Klinik Harapan');
  await payment.getByRole('button', { name: '50.000', exact: true }).click();
  office.trouble({ match: 'upload-json', does: 'answer', status: 413, times: 1000 });
  await payCash(page);
  await expect(page.getByText('Terjadi kesalahan ketika upload file')).toBeVisible();
  await page.reload();
  await open(page, 'Home', { screen: till });
  await expect(page.getByText(/47.500 pukul .* belum tersimpan/)).toBeVisible();
  await press(page, 'OK');
  await expect(screen(page, till).getByText('Klinik Harapan')).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(screen(page, till).getByRole('button', { name: 'Bayar 47.500' })).toBeVisible();

  // who takes out its last line doesn't want it any more; the customer stays
  for (const name of ['Paracetamol Sirup 60 ml', 'Salep Kulit 10 g']) {
    await page.getByRole('button', { name: `Hapus ${name}` }).click();
    await press(page, 'Ya');
    await expect(page.getByRole('dialog')).toHaveCount(0);
  }
  await expect.poll(() => page.evaluate(() => Object.keys(localStorage).filter((key) => key.includes('pembayaran_')))).toEqual([]);
  await expect(screen(page, till).getByRole('button', { name: 'Bayar 0' })).toBeVisible();
  await expect(screen(page, till).getByText('Klinik Harapan')).toBeVisible();
});

/** The cashier takes the first way out: nobody hears what has become of the sale. */
async function getNoAnswer(page: Page, office: Office, pay: () => Promise<void>) {
  const before = office.bodies('bayarpenjualan').length;
  await pay();
  for (let sent = 1; sent <= 3; sent++) {
    await expect.poll(() => office.bodies('bayarpenjualan').length).toBe(before + sent);
    if (sent < 3) await page.clock.runFor(5000);
  }
  await page.getByRole('dialog').getByText('Batal').click();
  await expect(page.getByText(/47.500 pukul .* mungkin sudah tersimpan/)).toBeVisible();
  await press(page, 'OK');
}

/** "Ya" for cash; the server saves the sale or not, and nobody hears of it. Goes back to the till at the first way out. */
async function payUnheard(page: Page, office: Office, saved: boolean) {
  await page.getByRole('button', { name: '50.000', exact: true }).last().click();
  office.trouble({ match: 'bayarpenjualan', does: saved ? 'answer-lost' : 'lost' });
  office.trouble({ match: 'bayarpenjualan', does: 'answer', body: '<html>Masuk ke WiFi</html>', times: 2 });
  await getNoAnswer(page, office, () => payCash(page));
  await page.getByRole('button', { name: 'Kembali', exact: true }).last().click();
  await press(page, 'Ya');
}

test('a sale that may be saved is asked for before its changed cart is paid by card: one sale, and what changed is told', async ({
  page,
  office,
}) => {
  await page.clock.install();
  const payment = await payCart(page, office);
  const stored = salesIn(office);
  await payUnheard(page, office, true);
  const counter = screen(page, till);
  await counter.getByRole('button', { name: 'Tambah Salep Kulit 10 g' }).click();
  await counter.getByRole('button', { name: /^Bayar / }).click();
  await payment.getByText('NON TUNAI', { exact: true }).click();
  await page.getByRole('radio', { name: 'KARTU' }).click();
  await page.getByRole('radio', { name: 'Mandiri 1310009876543' }).click();
  await page.getByRole('button', { name: 'Bayar', exact: true }).click();
  await press(page, 'Ya');
  await expect(page.getByText(/47.500 pukul .* sudah tersimpan sebagai TUNAI. Perubahan keranjang, pembayaran/)).toBeVisible();
  await press(page, 'OK');
  await expect(screen(page, preview).getByText('2,500.00', { exact: true })).toBeVisible();
  expect(salesIn(office)).toBe(stored + 1);
});

test('the change is that of the cash which was given last, also when the sale is saved with another', async ({ page, office }) => {
  await page.clock.install();
  const payment = await payCart(page, office);
  await payUnheard(page, office, true);
  await screen(page, till).getByRole('button', { name: 'Bayar 47.500' }).click();
  await payment.getByRole('button', { name: '100.000', exact: true }).click();
  await payCash(page);
  await expect(
    page.getByText(/sudah tersimpan sebagai TUNAI. Perubahan pembayaran .* tidak tersimpan. Kembalian Rp 52.500.$/),
  ).toBeVisible();
});

/** The till is emptied, and the next customer hands over 10.000. */
async function serveNext(page: Page, office: Office, payment: Locator) {
  const counter = screen(page, till);
  await counter.getByRole('button', { name: 'Batalkan penjualan' }).click();
  await press(page, 'Ya');
  // she scans without waiting for the question
  await expect(page.getByText('Jadi beli?')).toBeVisible();
  await nextCode(page);
  await scan(page, booksOf(office).items.get(1)!.barcode);
  office.trouble({ match: 'bayarpenjualan', does: 'answer', body: '<html>Masuk ke WiFi</html>', times: 3 });
  await getNoAnswer(page, office, () => press(page, 'Jadi beli'));
  await counter.getByRole('button', { name: 'Bayar 4.900' }).click();
  await payment.getByRole('button', { name: '10.000', exact: true }).click();
}

test("an old sale that proves saved doesn't take the next customer's payment off the screen", async ({ page, office }) => {
  await page.clock.install();
  const payment = await payCart(page, office);
  const stored = salesIn(office);
  await payUnheard(page, office, true);
  await serveNext(page, office, payment);
  office.trouble({ match: 'upload-json', does: 'late', ms: 2000 });
  await payCash(page);
  await expect(page.getByText(/47.500 pukul .* ternyata sudah tersimpan/)).toBeVisible();
  await page.getByText('Ya, lain', { exact: true }).click();
  await expect(page.getByText(/47.500 pukul .* berhasil disimpan: PJ\d+$/)).toBeVisible();
  await press(page, 'OK');
  await expect(page.getByText('Loading...')).toBeVisible();
  await expect(screen(page, preview).getByText('5,100.00', { exact: true })).toBeVisible();
  expect(salesIn(office)).toBe(stored + 2);
});

test("an old sale that is refused waits for the next customer's payment, and then comes back", async ({ page, office }) => {
  await page.clock.install();
  const payment = await payCart(page, office);
  await payUnheard(page, office, false);
  await serveNext(page, office, payment);
  office.trouble({ match: 'bayarpenjualan', does: 'answer', body: { status: 0, message: 'Stok habis.' }, times: 2 });
  await payCash(page);
  await page.clock.runFor(5000);
  await expect(page.getByText(/47.500 pukul .* belum tersimpan/)).toBeVisible();
  await press(page, 'OK');
  await expect(screen(page, preview).getByText('5,100.00', { exact: true })).toBeVisible();
  await screen(page, preview).getByText('Batal').click();
  await expect(page.getByText(/47.500 pukul .* belum tersimpan/)).toBeVisible();
  await press(page, 'OK');
  await expect(screen(page, till).getByRole('button', { name: 'Bayar 47.500' })).toBeVisible();
});

test('signed out in the middle of a save: the next user is warned and sells, the first one is told', async ({ page, office }) => {
  startShift(booksOf(office), 2, office.world.now, 0);
  const payment = await payCart(page, office, undefined, 'siti');
  const stored = salesIn(office);
  await payment.getByRole('button', { name: '50.000', exact: true }).click();
  // it is asked for again and again, however long the switch takes
  office.trouble({ match: 'bayarpenjualan', does: 'answer-lost', times: 99 });
  await payCash(page);
  await expect.poll(() => office.bodies('bayarpenjualan').length).toBeGreaterThan(0);
  await become(page, 'siti');
  await expect(page.getByText(/Budi Santoso: Penjualan Rp 47.500/)).toBeVisible();
  office.calm();
  await press(page, 'OK');
  await fillCart(page, office, { PCT500: 1 });
  await screen(page, till).getByRole('button', { name: 'Bayar 4.900' }).click();
  await payment.getByRole('button', { name: '10.000', exact: true }).click();
  await payCash(page);
  await expect(screen(page, preview).getByText('5,100.00', { exact: true })).toBeVisible();
  await become(page, 'budi');
  await expect(screen(page, preview).getByText('2,500.00', { exact: true })).toBeVisible();
  expect(salesIn(office)).toBe(stored + 2);
});
