import type { Page } from '@playwright/test';

import type { Office } from '@backoffice/server/office';
import { booksAt } from '@backoffice/world/outlets';
import { startShift } from '@backoffice/world/shifts';

import { fillCart } from './cart';
import { button, expect, nextCode, open, scan, screen, test } from './office';
import { atPayment, become, choose, openTill, receipt, till } from './payment';

const code = (page: Page) => page.getByRole('dialog', { name: 'QRIS' });

async function showCode(page: Page, office: Office, ...others: string[]) {
  await atPayment(page, office, ...others);
  await choose(page, 'QRIS');
  await button(page, 'Bayar').click();
  await button(page, 'Ya').click();
  await expect(code(page)).toBeVisible();
}

test('a customer scans the code and pays', async ({ page, office }) => {
  await showCode(page, office);
  await code(page).getByRole('button', { name: 'Cetak' }).click();
  await button(page, 'RPP02N').click();
  await expect(page.getByText('Cetak menggunakan RPP02N?')).toBeVisible();
  office.do('pay-qris');
  await expect(page.getByText('Penjualan berhasil disimpan')).toBeVisible();
  await expect(screen(page, receipt)).toContainText('14,700');
  await expect(code(page)).toBeHidden();
  // nobody is asked to pay again
  await button(page, 'Ya').click();
  await expect(page.getByText(/Kode QRIS faktur PJ\d+ tidak aktif lagi/)).toBeVisible();
  await button(page, 'OK').click();
  await button(page, 'Batal').click();
  await expect(screen(page, till)).toContainText('Keranjang belanja anda kosong');
});

test('an order that comes while a customer scans the code waits until he has paid', async ({ page, office }) => {
  await showCode(page, office);
  office.do('incoming-order', { a: '101', key: 'PSR-1' });
  await expect.poll(() => office.bodies('mob-orderpasro/info').length).toBe(1);
  const order = page.getByRole('dialog', { name: 'Order Online' });
  // by now it would have come
  await page.waitForTimeout(3000);
  await expect(order).toBeHidden();
  office.do('pay-qris');
  await expect(order).toBeVisible();
});

test('an unpaid code is taken back; the cart can be paid another way', async ({ page, office }) => {
  await showCode(page, office);
  await button(page, 'Batal').click();
  await expect(code(page)).toBeHidden();
  await choose(page, 'TUNAI');
  await button(page, '20.000').click();
  await button(page, 'Bayar').click();
  await button(page, 'Ya').click();
  await expect(screen(page, receipt)).toContainText('14,700');
});

test('a code that was left behind is found again when the till opens', async ({ page, office }) => {
  await showCode(page, office);
  await page.reload();
  await openTill(page);
  await expect(code(page)).toBeVisible();
  office.do('pay-qris');
  await expect(screen(page, receipt)).toContainText('14,700');
});

test('a code that was being made when the app closed is shown once the till opens; taken back, it leaves its cart', async ({
  page,
  office,
}) => {
  await atPayment(page, office);
  await choose(page, 'QRIS');
  await button(page, 'Bayar').click();
  office.trouble({ match: 'batch/qris-v3', does: 'hang' });
  await button(page, 'Ya').click();
  await expect.poll(() => office.bodies('batch/qris-v3').length).toBe(1);
  await page.reload();
  await open(page, 'Home', { screen: till });
  await expect(code(page)).toBeVisible();
  expect(office.bodies('bayarpenjualan-qris-v3')).toHaveLength(1);
  // one thing more, before all of it is charged together
  await nextCode(page);
  await scan(page, '8991234000002');
  // the till finds the code once more while it is being taken back
  for (const match of ['qr_codes', 'batal-qris']) office.trouble({ match, does: 'late', ms: 2000 });
  await button(page, 'Batal').click();
  await expect(page.getByText(/14.700 pukul .* belum tersimpan.\nKode QRIS dibatalkan./)).toBeVisible();
  await button(page, 'OK').click();
  await expect(code(page)).toBeHidden();
  await expect(page.getByRole('button', { name: /^Bayar .*, 2 Item$/ })).toBeVisible();
});

test('a code that has run out never blocks the till', async ({ page, office }) => {
  await showCode(page, office);
  office.do('expire-qris');
  await button(page, 'Batal').click();
  await expect(page.getByText(/tidak aktif lagi. Periksa apakah pelanggan sudah membayar./)).toBeVisible();
  await button(page, 'OK').click();
  await button(page, 'Tutup').click();
  await expect(code(page)).toBeHidden();

  await page.reload();
  await openTill(page);
  await page.waitForTimeout(1500);
  await expect(code(page)).toBeHidden();
});

/** The code can't be taken back, and the customer pays in cash. */
async function payCashInstead(page: Page) {
  await button(page, 'Batal').click();
  await button(page, 'OK').click();
  await button(page, 'Tutup').click();
  await choose(page, 'TUNAI');
  await button(page, '20.000').click();
  await button(page, 'Bayar').click();
}

test("a code that is paid late doesn't end the payment that is being saved", async ({ page, office }) => {
  await showCode(page, office);
  office.trouble({ match: 'qr_codes', does: 'lost', times: 2 });
  await payCashInstead(page);
  office.trouble({ match: 'bayarpenjualan-v3', does: 'late', ms: 3000 });
  await button(page, 'Ya').click();
  // the gateway can't be asked: only the cashier knows
  await expect(page.getByText(/belum bisa dibatalkan.*\n.*pasti belum membayar faktur PJ/)).toBeVisible();
  await expect(page.getByText('Loading...')).toHaveCount(0);
  await button(page, 'Ya').click();
  await expect.poll(() => office.bodies('bayarpenjualan-v3').length).toBe(1);
  office.do('pay-qris');
  await expect(page.getByText(/^Penjualan Rp 14.700 pukul .* berhasil disimpan: PJ\d+$/)).toBeVisible();
  await expect(screen(page, receipt)).toHaveCount(0);
  await expect(screen(page, receipt)).toContainText('Kembalian');
  // whoever looks at the one still reads the other
  await button(page, 'Lihat Struk').click();
  await expect(page.getByText(/sudah tersimpan sebagai QRIS. Pembayaran lain untuk penjualan ini mungkin juga tersimpan/)).toBeVisible();
  await button(page, 'OK').click();
  await expect(screen(page, receipt)).toContainText('QRIS');
  await screen(page, receipt).getByRole('button', { name: 'Batal' }).dblclick({ delay: 100 });
  await page.waitForTimeout(500);
  await expect(screen(page, receipt)).toContainText('Kembalian');
});

test('a question on which the app was closed can be answered when the till opens', async ({ page, office }) => {
  await showCode(page, office);
  office.trouble({ match: 'qr_codes', does: 'lost', times: 3 });
  await payCashInstead(page);
  await button(page, 'Ya').click();
  const question = page.getByText(/pasti belum membayar faktur PJ/);
  await expect(question).toBeVisible();
  await page.reload();
  await open(page, 'Home', { screen: till });
  await expect(question).toBeVisible();
  // the till says after half a second that it is still finishing something
  await page.waitForTimeout(700);
  await button(page, 'Ya').click();
  await expect(page.getByText(/14.700 pukul .* belum tersimpan/)).toBeVisible();
});

test('a code that was paid while the app was closed is told with its invoice number', async ({ page, office }) => {
  await showCode(page, office);
  await page.goto('about:blank');
  office.do('pay-qris');
  await page.goto('/');
  await open(page, 'Home', { screen: till });
  const told = page.getByText(/Penjualan berhasil disimpan: PJ\d+/);
  await expect(told).toBeVisible();
  await expect(screen(page, receipt)).toContainText('14,700');

  // who knows whether anybody has read it
  await page.waitForTimeout(2000);
  await page.reload();
  await open(page, 'Home', { screen: till });
  await expect(screen(page, receipt)).toContainText('14,700');

  // the next payment isn't mistaken for it
  await button(page, 'Batal').click();
  await fillCart(page, office, { PCT500: 1 });
  await button(page, 'Bayar 4.900, 1 Item').click();
  await expect(told).toHaveCount(0);
});

test("a code that was paid once its user had left is named to the phone's next user, and told to its own", async ({ page, office }) => {
  startShift(booksAt(office.world, '101'), 2, office.world.now, 0);
  await showCode(page, office, 'siti');
  await page.reload();
  await become(page, 'siti', () => office.do('pay-qris'));
  await expect(page.getByText(/Budi Santoso: Penjualan Rp 14.700/)).toBeVisible();
  await button(page, 'OK').click();
  await become(page, 'budi');
  await expect(screen(page, receipt)).toContainText('14,700');
});

test("a code that couldn't be cancelled is cancelled before its cart is paid in cash", async ({ page, office }) => {
  await showCode(page, office);
  office.trouble({ match: 'batal-qris', does: 'lost', times: 3 });
  await button(page, 'Batal').click();
  await expect(page.getByText('Terjadi kesalahan saat Batal Pembayaran QRIS')).toBeVisible();
  await button(page, 'OK').click();
  await button(page, 'Tutup').click();
  await choose(page, 'TUNAI');
  await button(page, '20.000').click();
  office.received = [];
  await button(page, 'Bayar').click();
  await button(page, 'Ya').click();
  await expect(screen(page, receipt)).toContainText('Kembalian');
  const steps = office.received.map(({ name }) => /batal-qris|bayarpenjualan-v3/.exec(name)?.[0]);
  expect(steps.filter(Boolean)).toEqual(['batal-qris', 'bayarpenjualan-v3']);
});
