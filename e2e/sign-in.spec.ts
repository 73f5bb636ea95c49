import type { Page } from '@playwright/test';

import { realtime } from '@backoffice/cloud/realtime';
import { expect, open, signedIn, test } from './office';

const refusal = 'Anda tidak bisa masuk. Silakan menghubungi Admin. Terima kasih';
const kept = (page: Page, key: string) => page.evaluate((name) => localStorage.getItem(name), key);

test('whoever is disabled while signed in is told once, and only that account leaves; also after a restart', async ({ page, office }) => {
  await signedIn(page, office, 'siti', 'drgmaya', 'budi');
  await open(page, 'Home');
  await expect.poll(() => realtime(office).get('status_user/101/2/date')).toBeTruthy();
  await page.reload();
  await open(page, 'Home');

  const told = page.getByText(refusal);
  await expect(async () => {
    // one change after the other, until the app listens again
    office.do('disable-user', { username: 'siti' });
    office.do('disable-user', { username: 'siti' });
    await expect(told).toBeVisible({ timeout: 500 });
  }).toPass();
  await expect(told).toHaveCount(1);
  await page.getByText('Keluar', { exact: true }).click();
  await expect(told).toHaveCount(0);
  await expect.poll(() => kept(page, 'username')).toBe('budi');
  expect(JSON.parse((await kept(page, 'listAkun'))!)).toHaveLength(2);
});
