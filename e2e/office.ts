import path from 'node:path';
import { expect, type Locator, type Page, test as base } from '@playwright/test';

import { Office } from '@backoffice/server/office';
import { savedAccount } from '@backoffice/sign-in/account';
import { booksAt } from '@backoffice/world/outlets';
import type { Ravika } from '#/app/App';

import { sessionTexts } from '../src/core/session/accounts';

export { expect } from '@playwright/test';

export const phone = { width: 412, height: 892 };
export const tablet = { width: 1280, height: 800 };

type Running = { office: Office; url: string };

/** A phone of somebody else's, with these users signed in. */
type Another = (...usernames: string[]) => Promise<Page>;

/** With SLOW=6 its processor is six times slower, as on a cheap phone. */
async function slowed(page: Page): Promise<Page> {
  const rate = Number(process.env.SLOW) || 1;
  if (rate > 1) await (await page.context().newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate });
  return page;
}

/** `office` is a back office of this test's own, serving the built app; the page starts at its address. */
export const test = base.extend<{ office: Office; baseURL: string; another: Another }, { running: Running }>({
  page: async ({ page }, use) => use(await slowed(page)),
  running: [
    async ({}, use) => {
      const office = new Office({ web: path.join(__dirname, '../dist'), quiet: !process.env.DEBUG });
      const url = await office.start();
      // the first look makes the year that lies in them
      booksAt(office.world, '101');
      await use({ office, url });
      await office.stop();
    },
    { scope: 'worker' },
  ],
  office: [
    async ({ running }, use) => {
      running.office.reset();
      await use(running.office);
    },
    { auto: true },
  ],
  baseURL: async ({ running }, use) => use(running.url),
  another: async ({ browser, office }, use) => {
    const pages: Page[] = [];
    await use(async (...usernames) => {
      const page = await slowed(await browser.newPage());
      pages.push(page);
      await signedIn(page, office, ...usernames);
      return page;
    });
    await Promise.all(pages.map((page) => page.close()));
  },
});

export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
export const press = (page: Page, name: string | RegExp) => button(page, name).click();

/** The screen on top: those below it are drawn too. */
export const screen = (page: Page, name: string) => page.getByTestId(`screen ${name}`).last();

declare global {
  /** In the page, once the app has begun. */
  var ravika: Ravika;
}

/** Opens a screen by its route, as a developer does in the browser's console. */
export async function open(page: Page, ...route: [name: string, params?: object]) {
  // the start-up router opens a screen of its own first, and a home has to load before it shows one
  await page.waitForFunction(() => !['AuthLoading', 'Home', 'HomeDokter', undefined].includes(globalThis.ravika?.getCurrentRoute()?.name));
  await page.evaluate((args) => ravika.navigate(...args), route);
}

/** Starts the page with these users signed in, as logins leave the phone; the first one is active. */
export async function signedIn(page: Page, office: Office, ...usernames: string[]) {
  const session = sessionTexts({ list: usernames.map((username) => savedAccount(office, username)), active: 0 });
  await page.addInitScript((texts) => {
    if (!localStorage.getItem('signed in')) Object.assign(localStorage, texts, { 'signed in': 'true' });
  }, session);
  await page.goto('/');
}

/** The phone lies there, and its user comes back to it at that time: '2026-12-21 08:00'. */
export async function comeBack(page: Page, time: string) {
  await page.clock.setFixedTime(`${time.replace(' ', 'T')}:00+07:00`);
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
}

/** A double tap as people do it: the second one presses what lies there a moment later. */
export async function tapTwice(page: Page, x: number, y: number) {
  await page.mouse.click(x, y);
  await page.waitForTimeout(250);
  await page.mouse.click(x, y);
}

/** Types into the field that has the focus, as a scanner does, and sends it off. */
export async function scan(page: Page, ...texts: string[]) {
  // a browser selects what stands in a field a moment after the focus; no scanner is that fast
  await page.evaluate(() => new Promise((done) => setTimeout(done, 50)));
  for (const text of texts) await page.keyboard.type(`${text}\n`);
}

/** Nobody types, so that the next code goes where codes go. */
export const nextCode = (page: Page) => expect(page.locator('[aria-label="Kode berikutnya"]:focus')).toHaveCount(1);

/** The money in a text, or its first amount: '76,25% Rp 602.700,00' is 602700. */
export async function amountIn(place: Locator): Promise<number> {
  const text = await place.innerText();
  const [, amount = ''] = /Rp (-?[\d.]+,\d\d)/.exec(text) ?? /(-?[\d.]+,\d\d)/.exec(text) ?? [];
  return Number(amount.replaceAll('.', '').replace(',', '.') || NaN);
}
