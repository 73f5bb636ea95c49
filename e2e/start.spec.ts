import { expect, screen, signedIn, test } from './office';

test('when the rest of the app does not come the page says so, and another try opens what was asked for', async ({ page, office }) => {
  await page.route('**/afterStart-*', (route) => route.abort());
  await page.goto('/');
  await screen(page, 'roleScreen').getByRole('button', { name: 'LOGIN' }).click();
  const failed = page.getByRole('alert');
  await expect(failed).toContainText('Aplikasi belum termuat');
  await page.unroute('**/afterStart-*');
  await failed.getByRole('button', { name: 'Coba lagi' }).click();
  await expect(screen(page, 'loginScreen').getByLabel('Username')).toBeVisible();
  await signedIn(page, office, 'budi');
  await expect(screen(page, 'screenDashboard')).toBeVisible();
});
