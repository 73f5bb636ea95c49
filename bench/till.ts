import type { Page } from '@playwright/test';

import { fillCart } from '../e2e/cart';
import { open, signedIn } from '../e2e/office';
import { type Bench, median } from './run';
import { toTheTop } from './scrolling';

/** Milliseconds from each of twenty taps on plus until the new total is on the screen. A text, as functions of this file don't run in a page. */
const tapPlus = (page: Page) =>
  page.evaluate<number[]>(`(async () => {
    const frame = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
    const total = () => document.querySelector('[aria-label^="Bayar "]').getAttribute('aria-label');
    const times = [];
    for (let tap = 0; tap < 20; tap++) {
      const before = total();
      const started = performance.now();
      document.querySelector('[aria-label="Tambah Paracetamol 500 mg"]').click();
      while (total() === before) await new Promise((done) => setTimeout(done));
      await frame();
      times.push(performance.now() - started);
    }
    return times;
  })()`);

export async function measure({ office, url, slowPage, report }: Bench) {
  const page = await slowPage('about:blank', { baseURL: url });
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuTransPenjualanObat' });
  await page.getByText(/^SHF-/).waitFor();
  const figures: number[] = [];
  for (const lines of [10, 300]) {
    await fillCart(page, office, lines);
    await page.getByRole('button', { name: new RegExp(`${lines} Item`) }).waitFor();
    // a cashier's cart grows line by line; this one came at once, and the page still works on it
    await page.waitForTimeout(1000);
    await toTheTop(page);
    await page.getByRole('button', { name: 'Tambah Paracetamol 500 mg', exact: true }).waitFor();
    figures.push(median(await tapPlus(page)));
  }
  const [few = 0, many = 0] = figures;
  report(
    'till: plus until the new total, 300 lines',
    `${many.toFixed(0)} ms (${(many / few).toFixed(1)} times)`,
    `${few.toFixed(0)} ms with 10 lines`,
  );
  await page.context().close();
}
