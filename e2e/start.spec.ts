import { fillCart } from './cart';
import { expect, open, screen, signedIn, test } from './office';

test('when the rest of the app does not come the page says so, and another try opens what was asked for', async ({ page, office }) => {
  await page.route('**/afterStart-*', (route) => route.abort());
  await page.goto('/');
  await screen(page, 'roleScreen').getByRole('button', { name: 'LOGIN' }).click();
  const failed = page.getByRole('alert');
  await expect(failed).toContainText('Aplikasi belum termuat');
  await page.unroute('**/afterStart-*');
  await failed.getByRole('button', { name: 'Coba lagi' }).click();
  await expect(screen(page, 'loginScreen').getByLabel('Username')).toBeVisible();
  // nobody is as fast as this: the screen listens a moment after it has been drawn
  await page.evaluate(() => new Promise((done) => requestIdleCallback(done)));
  await page.goBack();
  await expect(screen(page, 'roleScreen')).toBeVisible();
  await signedIn(page, office, 'budi');
  await expect(screen(page, 'screenDashboard')).toBeVisible();
});

test('when a web page comes in place of the rest of the app, another try starts anew', async ({ page }) => {
  await page.route('**/afterStart-*', (route) => route.fulfill({ contentType: 'text/html', body: '<p>Masuk ke WiFi' }));
  await page.goto('/');
  const login = screen(page, 'roleScreen').getByRole('button', { name: 'LOGIN' });
  await login.click();
  await expect(page.getByRole('alert')).toContainText('Aplikasi belum termuat');
  await page.unroute('**/afterStart-*');
  await page.getByRole('button', { name: 'Coba lagi' }).click();
  await login.click();
  await expect(screen(page, 'loginScreen').getByLabel('Username')).toBeVisible();
});

test('a page whose first script does not come is not left white', async ({ page }) => {
  await page.route('**/index-*.js', (route) => route.abort());
  await page.goto('/');
  await expect(page.getByRole('alert')).toContainText('Aplikasi belum termuat');
  await page.unroute('**/index-*.js');
  await page.getByRole('button', { name: 'Coba lagi' }).click();
  await expect(screen(page, 'roleScreen')).toBeVisible();
});

test("the browser's Back button does what the phone's back key does", async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  await page.getByRole('tab', { name: 'Akun' }).click();
  await page.getByRole('button', { name: 'Lihat Cabang Lain' }).click();
  const accounts = page.getByRole('dialog', { name: 'Akun' });
  // a window that has just opened doesn't close unread
  await accounts.getByRole('button').first().click({ trial: true });
  await page.goBack();
  await expect(accounts).toHaveCount(0);

  await open(page, 'Home', { screen: 'menuTransPenjualanObat' });
  await fillCart(page, office, { PCT500: 1 });
  // until the till takes taps, the key does nothing either
  await page.getByRole('button', { name: 'Bayar 4.900, 1 Item' }).click({ trial: true });
  await page.goBack();
  await page.getByRole('button', { name: 'Keluar' }).click();
  await expect(screen(page, 'akunsScreen')).toBeVisible();

  await open(page, 'Home', { screen: 'menuManageUser' });
  await page.goBack();
  await expect(screen(page, 'akunsScreen')).toBeVisible();
});
