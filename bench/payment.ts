import type { Page } from '@playwright/test';

import { fillCart } from '../e2e/cart';
import { open, signedIn } from '../e2e/office';
import { type Bench, median } from './run';

/** Milliseconds from the tap on "Ya" until the receipt is on the screen. A text, as functions of this file don't run in a page. */
const confirm = (page: Page) =>
  page.evaluate<number>(`(async () => {
    const yes = [...document.querySelectorAll('[role="button"]')].find((button) => button.textContent === 'Ya');
    const started = performance.now();
    yes.click();
    while (!document.body.innerText.includes('Terbilang')) await new Promise((done) => setTimeout(done));
    await new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
    return performance.now() - started;
  })()`);

export async function measure({ office, url, slowPage, report }: Bench) {
  const page = await slowPage('about:blank', { baseURL: url });
  await signedIn(page, office, 'budi');
  const times: number[] = [];
  for (let run = 0; run < 9; run++) {
    await open(page, 'Home', { screen: 'menuTransPenjualanObat' });
    await page.getByText(/^SHF-/).last().waitFor();
    await fillCart(page, office, { PCTSIR: 1, SLPKLT: 2 });
    await page.getByRole('button', { name: /^Bayar 47.500/ }).click();
    await page.getByRole('button', { name: '50.000', exact: true }).click();
    await page.getByText('TUNAI', { exact: true }).click();
    await page.getByText('Ya', { exact: true }).waitFor();
    times.push(await confirm(page));
    await page.getByText('Batal', { exact: true }).click();
    // a receipt counts as read after a moment; no customer follows sooner
    await page.waitForTimeout(1500);
  }
  report('payment: from "Ya" to the receipt', `${median(times).toFixed(0)} ms`, `the first time ${times[0]!.toFixed(0)} ms`);
  await page.context().close();
}
