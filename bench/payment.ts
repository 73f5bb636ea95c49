import type { Page } from '@playwright/test';

import { Office } from '@backoffice/server/office';

import { fillCart } from '../e2e/cart';
import { open, signedIn } from '../e2e/office';
import { carelessDay } from './carelessCashier';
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

  const { log } = console;
  console.log = () => {};
  const shop = new Office({ quiet: true });
  const sum = { sold: 0, lost: 0, doubled: 0, misreported: 0, kept: 0 };
  const first = Date.now();
  for (let seed = first; seed < first + 100; seed++) {
    const day = await carelessDay(shop, { count: 100, seed });
    for (const name of Object.keys(sum) as (keyof typeof sum)[]) sum[name] += day[name];
    if (day.stories[0]) process.stderr.write(`seed ${seed}:\n  ${day.stories[0].join('\n  ')}\n`);
  }
  console.log = log;
  report(
    'sales of a careless cashier over a network that fails',
    `${sum.lost} lost, ${sum.doubled} doubled, ${sum.misreported} misreported`,
    `${sum.sold} sales`,
  );
}
