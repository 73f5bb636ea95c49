import type { Request } from '@playwright/test';

import { realtime } from '@backoffice/cloud/realtime';

import { fillCart } from './cart';
import { expect, open, screen, signedIn, test } from './office';

test('after a switch of tenant nothing of the old one is left: no cart, no listener, no timer', async ({ page, office }) => {
  await page.clock.install();
  await signedIn(page, office, 'budi', 'rina');
  await open(page, 'Home', { screen: 'menuTransPenjualanObat' });
  const till = screen(page, 'menuTransPenjualanObat');
  await fillCart(page, office, { PCT500: 2 });
  await expect(till.getByText('Paracetamol 500 mg')).toBeVisible();

  // the check of the user's status will be repeated in a minute
  const userChanges = (date: number) => realtime(office).set('status_user/101/1/date', date);
  office.trouble({ match: 'cek-status', does: 'answer', body: { status: 0 }, times: 9 });
  await expect.poll(() => realtime(office).get('status_user/101/1/date')).toBeTruthy();
  office.received = [];
  userChanges(1);
  await expect.poll(() => office.bodies('cek-status').length).toBeGreaterThan(0);
  await open(page, 'Home', { screen: 'screenDashboard', params: { screen: 'akunsScreen' }, pop: true });
  await screen(page, 'akunsScreen').getByRole('button', { name: 'Lihat Cabang Lain' }).click();
  await page.getByRole('radio', { name: 'Klinik Melati' }).click();
  await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();

  // what was sent before the switch may arrive after it
  const sent: Request[] = [];
  page.on('request', (request) => sent.push(request));
  userChanges(2);
  office.do('incoming-order', { a: '101', key: 'PSR-1' });
  await page.clock.runFor(130_000);
  await open(page, 'Home', { screen: 'menuTransPenjualanObat' });
  await expect(till.getByText('Rina Wulandari')).toBeVisible();
  await expect(till.getByText('Paracetamol 500 mg')).toHaveCount(0);
  const token = await page.evaluate(() => localStorage.getItem('token'));
  expect(new Set(sent.flatMap((request) => request.headers()['x-token'] ?? []))).toEqual(new Set([token]));
  expect(sent.map((request) => `${request.url()} ${request.postData()}`).filter((text) => /["=/]101(["&/]|$)/.test(text))).toEqual([]);
  expect(await page.evaluate(() => JSON.stringify(ravika.store.getState()))).not.toMatch(/PSR-1|"101"/);
});
