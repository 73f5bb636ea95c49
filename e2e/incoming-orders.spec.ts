import type { Page } from '@playwright/test';

import { realtime } from '@backoffice/cloud/realtime';
import { booksAt } from '@backoffice/world/outlets';
import { openShift } from '@backoffice/world/shifts';

import { fillCart } from './cart';
import { expect, nextCode, open, press, scan, screen, signedIn, test } from './office';
import { services, statusOf } from './online-store';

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

  // another one comes in the middle of a code, whose keys follow each other at once however busy this machine is
  await till.getByRole('textbox').first().click();
  // a browser selects what stands in a field a moment after the focus
  await page.waitForTimeout(100);
  await page.clock.install();
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 500));
  const { barcode } = booksAt(office.world, '101').items.get(5)!;
  await page.keyboard.type(barcode.slice(0, 6));
  office.do('incoming-order', { a: '101', key: 'PSR-2' });
  await expect.poll(heard).toContain('sound');
  await page.clock.runFor(100);
  await page.keyboard.type(`${barcode.slice(6)}\n`);
  await page.clock.resume();
  await expect(popup(page).getByText('PSR-2')).toBeVisible();
  await expect(till.getByText('Antasida DOEN', { exact: true })).toBeVisible();

  // a colleague answers it: what covers the till for a moment after that doesn't go in the middle of a code, either
  await nextCode(page);
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 500));
  office.do('answered-order', { a: '101', key: 'PSR-2' });
  await expect(popup(page)).toBeHidden();
  await page.clock.runFor(760);
  const next = booksAt(office.world, '101').items.get(6)!;
  await page.keyboard.type(next.barcode.slice(0, 6));
  await page.clock.runFor(60);
  await page.keyboard.type(`${next.barcode.slice(6)}\n`);
  await page.clock.resume();
  await expect(till.getByText(next.obatnama, { exact: true })).toBeVisible();
});

test('an order waits for whoever is typing, and he goes on where he was', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuTransPenjualanObat' });
  await fillCart(page, office, { PCT500: 2 });
  const count = screen(page, 'menuTransPenjualanObat').getByLabel(/^Jumlah/);
  await count.click();
  // a browser selects what stands in a field a moment after the focus
  await page.waitForTimeout(100);
  await page.keyboard.type('1');
  office.do('incoming-order', { a: '101', key: 'PSR-1' });
  // by now it would have come, if nobody typed
  await expect.poll(() => office.bodies('mob-orderpasro/info').length).toBe(1);
  await page.waitForTimeout(500);
  await page.keyboard.type('2');
  await expect(popup(page)).toBeVisible();
  office.do('answered-order', { a: '101', key: 'PSR-1' });
  await expect(popup(page)).toBeHidden();
  await expect(count).toBeFocused();
  await page.keyboard.type('3');
  await expect(count).toHaveValue('123');
});

test('what is refused needs a reason; a lost answer leaves the order on the screen, a colleague takes it away', async ({
  page,
  office,
}) => {
  office.do('incoming-order', { a: '101', key: 'PSR-1' });
  await signedIn(page, office, 'budi');
  await open(page, 'Home');
  const sign = screen(page, 'screenDashboard').getByText('Order Online');
  await expect(sign).toBeVisible();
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
  await expect(page.getByText(/^Telah terjadi kesalahan saat tolak order!\s+Jawaban Anda mungkin sudah terkirim/)).toBeVisible();
  await press(page, 'OK');
  await expect(popup(page).getByText('PSR-1')).toBeVisible();
  await refuse('Stok habis');
  await expect.poll(() => statusOf(office)).toBe(2);
  await expect(popup(page)).toBeHidden();
  await expect(sign).toBeHidden();

  office.do('incoming-order', { a: '101', key: 'PSR-2' });
  await popup(page).getByRole('button', { name: 'Terima' }).click();
  await expect(page.getByRole('button', { name: 'SAYA SETUJU' })).toBeVisible();
  office.do('answered-order', { a: '101', key: 'PSR-2' });
  await expect(page.getByText(/^Order PSR-2 sudah ditangani/)).toBeVisible();
  await press(page, 'OK');
  await expect(page.getByRole('button', { name: 'SAYA SETUJU' })).toBeHidden();
  await expect(popup(page)).toBeHidden();

  // the customer has taken it back: there is nothing to answer, only to know
  office.do('incoming-order', { a: '101', key: 'PSR-3' });
  office.do('order-step', { a: '101', key: 'PSR-3', step: 'withdraw' });
  await expect(popup(page).getByText('Pesanan Dibatalkan')).toBeVisible({ timeout: 45_000 });
  await popup(page).getByRole('button', { name: 'OK' }).click();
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
  const logged = () =>
    office.bodies('log-user/create-baru').flatMap(({ before, after }) => [before, after].map((text) => JSON.parse(text).Suara));
  await expect.poll(logged).toEqual(['aktif', 'tidak aktif']);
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

test('who has no shift is told so, who may not answer puts the order away: a colleague is still asked', async ({ page, office }) => {
  await signedIn(page, office, 'siti');
  await open(page, 'Home');
  for (const key of ['PSR-0', 'PSR-1']) office.do('incoming-order', { a: '101', key });
  await expect(popup(page).getByText('PSR-1')).toBeVisible();
  await popup(page).getByRole('button', { name: 'Terima' }).click();
  await press(page, 'SAYA SETUJU');
  await expect(page.getByRole('dialog', { name: 'Order PSR-1' }).getByText('Silakan buka shift terlebih dahulu.')).toBeVisible();
  // the next order would have come by now, and lie over it
  await page.waitForTimeout(500);
  await expect(popup(page)).toBeHidden();
  await press(page, 'OK');
  await expect(popup(page).getByText('PSR-0')).toBeVisible();
  office.do('answered-order', { a: '101', key: 'PSR-0' });
  await expect(popup(page)).toBeHidden();
  const sign = screen(page, 'screenDashboard').getByText('Order Online');
  await expect(sign).toBeVisible();
  // with a shift it can be answered, or put aside as it has failed before
  await open(page, 'Home', { screen: 'menuGantishift' });
  await page.getByLabel('Saldo Awal').fill('100000');
  await press(page, 'Simpan');
  await expect(popup(page).getByText('PSR-1')).toBeVisible();
  await press(page, 'Nanti');
  await expect(popup(page)).toBeHidden();
  await expect(sign).toBeVisible();

  await page.evaluate(() => localStorage.setItem('aksesMenu', '[]'));
  await page.reload();
  await popup(page).getByRole('button', { name: 'Tolak' }).click();
  await expect(page.getByText('Maaf anda tidak memiliki akses!')).toBeVisible();
  await press(page, 'OK');
  await popup(page).getByRole('button', { name: 'Tutup' }).click();
  await expect(popup(page)).toBeHidden();
  expect([statusOf(office), realtime(office).get('tra_penjualan_pasro/101/PSR-1')]).toEqual([6, expect.anything()]);
  await expect(sign).toBeVisible();
  office.do('answered-order', { a: '101', key: 'PSR-1' });
  await expect(sign).toBeHidden();
});
