/**
 * A day in the app, deed by deed: a back office with a clock of its own, and phones that stay open between the scripts that are sent to it.
 * README.md tells how.
 */
import http from 'node:http';
import path from 'node:path';
import { chromium, expect, type Page } from '@playwright/test';

import { Office } from '@backoffice/server/office';
import * as facts from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';

import * as cart from '../../e2e/cart';
import * as helpers from '../../e2e/office';
import { findChromium } from '../../scripts/chromium';

const { LIVE = '4100', DAY, ZONE = 'Asia/Jakarta', SLOW = '1', SIZE = '360x640' } = process.env;
const [width, height] = SIZE.split('x').map(Number) as [number, number];
let offset = DAY ? new Date(`${DAY}:00+07:00`).getTime() - Date.now() : 0;
const officeNow = () => new Date(Date.now() + offset + 7 * 3_600_000).toISOString().slice(0, 19).replace('T', ' ');

async function main() {
  const office = new Office({ web: path.join(__dirname, '../../dist'), quiet: true });
  const url = await office.start();
  if (DAY) office.reset(officeNow);
  const browser = await chromium.launch({
    executablePath: findChromium(),
    args: ['--disable-background-networking', '--disable-component-update', '--disable-sync'],
  });
  const pages: Record<string, Page> = {};
  const said: string[] = [];
  /** A phone with these users signed in (none: a new one). The same name again closes the app and opens it anew; its storage stays. */
  const phone = async (name: string, users: string[] = [], size: { width: number; height: number } = { width, height }): Promise<Page> => {
    const context =
      pages[name]?.context() ??
      (await browser.newContext({ viewport: size, hasTouch: true, locale: 'id-ID', timezoneId: ZONE, baseURL: url }));
    await pages[name]?.close();
    const page = await context.newPage();
    page.setDefaultTimeout(8000);
    page.on('pageerror', (error) => said.push(`${name}: PAGE ERROR ${error.message}`));
    page.on(
      'console',
      (message) => message.type() === 'error' && !message.text().includes('404') && said.push(`${name}: ${message.text().slice(0, 300)}`),
    );
    if (Number(SLOW) > 1) await (await context.newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: Number(SLOW) });
    await page.clock.install({ time: Date.now() + offset });
    pages[name] = page;
    if (users.length) await helpers.signedIn(page, office, ...users);
    else await page.goto('/');
    return page;
  };
  const visible = (page: Page, state: 'hidden' | 'visible') =>
    page.evaluate(`for (const [name, value] of [['visibilityState', '${state}'], ['hidden', ${state === 'hidden'}]])
        Object.defineProperty(document, name, { configurable: true, get: () => value });
      document.dispatchEvent(new Event('visibilitychange'));`);
  /** The phones lie in a drawer for so many minutes (timers that were due run once), and are taken up again. */
  const later = async (minutes: number) => {
    for (const page of Object.values(pages)) await visible(page, 'hidden');
    offset += minutes * 60_000;
    for (const page of Object.values(pages)) await page.clock.fastForward(minutes * 60_000);
    for (const page of Object.values(pages)) await visible(page, 'visible');
  };
  /** What stands on the screen (of the window on top, if there is one), as text. */
  const see = async (page: Page) => {
    const dialogs = page.getByRole('dialog');
    const top = (await dialogs.count()) ? dialogs.last() : page.locator('[data-testid^="screen "]').last();
    const text = (await top.innerText().catch(() => page.innerText('body'))).replace(/\n+/g, '\n');
    const fields = await top
      .locator('input, textarea')
      .evaluateAll((all) =>
        all
          .map((one) => `${one.getAttribute('aria-label')}=${(one as HTMLInputElement).value}`)
          .filter((one) => !one.startsWith('Kode berikutnya')),
      );
    const toasts = await page.locator('[role=alert]').allInnerTexts();
    return [text, fields.length && `FIELDS ${fields.join(' | ')}`, toasts.length && `SAYS ${toasts.join(' | ')}`]
      .filter(Boolean)
      .join('\n');
  };
  const shot = async (page: Page, file: string) => {
    await page.screenshot({ path: file });
    return file;
  };
  const books = (affid = '101') => booksAt(office.world, affid);
  const quit = () => setTimeout(() => void browser.close().then(() => process.exit(0)), 100);
  const tools = { quit, ...helpers, ...cart, ...facts, expect, office, url, pages, phone, later, see, shot, books, officeNow, browser };
  http
    .createServer((request, response) => {
      let body = '';
      request.on('data', (data) => (body += data));
      request.on('end', () => {
        const names = Object.keys(tools);
        const lines: string[] = [];
        const log = (...parts: unknown[]) =>
          lines.push(parts.map((one) => (typeof one === 'string' ? one : JSON.stringify(one))).join(' '));
        const run = new Function('log', 'page', ...names, `return (async () => {${body}\n})()`);
        const page = Object.values(pages)[0];
        void Promise.race([
          run(log, page, ...Object.values(tools)),
          new Promise((_, fail) => setTimeout(() => fail(new Error('over 100 s')), 100_000)),
        ])
          .then(
            (value) => value !== undefined && log(value),
            (error: Error) => log(`FAILED ${error.message.slice(0, 1500)}`),
          )
          .then(() => response.end(`${[...lines, ...said.splice(0).map((one) => `! ${one}`)].join('\n')}\n`));
      });
    })
    // whoever can send a script can do anything on this machine
    .listen(Number(LIVE), '127.0.0.1', () => console.log(`ready: ${url}, scripts to http://localhost:${LIVE}`));
}
void main();
