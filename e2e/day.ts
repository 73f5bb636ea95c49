import type { Page } from '@playwright/test';

import { toCurrency } from '../src/core/format/money';
import type { RouteName } from '../src/core/navigation/types';
import { amountIn, button, expect, open, screen } from './office';
import { till } from './payment';

/** A cashier begins at the till, with 100.000 in the drawer. */
export async function takeShift(page: Page) {
  await open(page, 'Home', { screen: till });
  await button(page, 'Buka Shift').click();
  // a window that closes gives the focus back to where it was
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.getByLabel('Saldo Awal').fill('100000');
  await button(page, 'Simpan').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

/** From the home, as a menu does: what is shown is asked for anew. */
export async function openFromHome(page: Page, route: RouteName) {
  await open(page, 'Home', { screen: 'screenDashboard', pop: true });
  await open(page, 'Home', { screen: route });
  return screen(page, route);
}

/** The line of a report says this amount. */
export const expectLine = (page: Page, route: RouteName, line: string, amount: number) =>
  expect(screen(page, route).getByText(line, { exact: true }).last().locator('..')).toContainText(toCurrency(amount, 2));

/** Taps the cards of a tab: each opens a report whose line says the same. Gives the amounts. */
export async function expectSame(page: Page, tab: string, cards: Record<string, [report: RouteName, line: string]>) {
  const amounts: Record<string, number> = {};
  await open(page, 'Home', { screen: 'screenDashboard', pop: true });
  await page.getByRole('tab', { name: tab, exact: true }).click();
  for (const [title, [route, line]] of Object.entries(cards)) {
    const card = page.getByRole('button', { name: new RegExp(`^${title} .*Rp`) });
    amounts[title] = await amountIn(card);
    await card.click();
    await expectLine(page, route, line, amounts[title]);
    await screen(page, route).getByRole('button', { name: 'Kembali' }).click();
  }
  return amounts;
}
