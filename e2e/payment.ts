import type { Page } from '@playwright/test';

import type { Office } from '@backoffice/server/office';

import { fillCart } from './cart';
import { button, expect, open, screen, signedIn } from './office';

export const till = 'menuTransPenjualanObat';
export const receipt = 'menuTransPenjObatbatchV2Preview';

export async function openTill(page: Page) {
  await open(page, 'Home', { screen: till });
  await expect(page.getByRole('dialog', { name: 'Memuat' })).toHaveCount(0);
}

/** Another user of this phone opens the till. `meanwhile` happens before. */
export async function become(page: Page, name: string, meanwhile = () => {}) {
  await open(page, 'Home', { screen: 'screenDashboard', params: { screen: 'akunsScreen' }, pop: true });
  await screen(page, 'akunsScreen').getByRole('button', { name: 'Lihat Cabang Lain' }).click();
  await page.getByRole('dialog', { name: 'Akun' }).getByRole('radio', { name }).click();
  await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
  meanwhile();
  await open(page, 'Home', { screen: till });
}

/** A cashier opens the detailed payment for three strips of Paracetamol: 14.700. */
export async function openPayment(page: Page, office: Office, ...others: string[]) {
  await signedIn(page, office, 'budi', ...others);
  await openTill(page);
  await fillCart(page, office, { PCT500: 3 });
  await button(page, 'Bayar 14.700, 1 Item').click();
  await button(page, 'NON TUNAI').click();
}

export async function atPayment(page: Page, office: Office, ...others: string[]) {
  await openPayment(page, office, ...others);
  await expect(button(page, 'Total Akhir 14.700')).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

export const choose = (page: Page, method: string) => page.getByRole('radio', { name: method }).click();
