/** npm run bench: the figures to watch, each beside its baseline of the same run. */
import { execSync } from 'node:child_process';
import fs from 'node:fs';
import path from 'node:path';

import { type Browser, type BrowserContextOptions, chromium, type Page } from '@playwright/test';

import { Office } from '@backoffice/server/office';
import { findChromium } from '../scripts/chromium';

const root = path.join(__dirname, '..');
const quiet = { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', CI: '1' };
const shell = (command: string, cwd = root) => execSync(command, { cwd, env: quiet, stdio: ['ignore', 'pipe', 'pipe'], maxBuffer: 1e9 }).toString();

export type Bench = {
  browser: Browser;
  /** A new page on a processor slowed four times. */
  slowPage: (url: string, options?: BrowserContextOptions) => Promise<Page>;
  office: Office;
  url: string;
  report: (name: string, figure: string, baseline?: string) => void;
};

export const median = (numbers: number[]) => [...numbers].sort((a, b) => a - b)[Math.floor(numbers.length / 2)]!;

/** Milliseconds from opening the address until a text stands on the page. */
async function firstScreen(bench: Bench, url: string): Promise<number> {
  const times: number[] = [];
  for (let run = 0; run < 5; run++) {
    const page = await bench.slowPage('about:blank');
    await page.addInitScript({ content: '(function look() { document.body?.innerText.trim() ? (window.shown = performance.now()) : requestAnimationFrame(look); })()' });
    await page.goto(url);
    await page.waitForFunction(() => 'shown' in window);
    times.push(await page.evaluate(() => (window as unknown as { shown: number }).shown));
    await page.context().close();
  }
  return median(times);
}

function androidBundle(report: Bench['report']): void {
  const log = shell('npx expo export -p android --output-dir build/android');
  const size = (folder: string): number =>
    fs.readdirSync(folder, { withFileTypes: true }).reduce((sum, entry) => {
      const at = path.join(folder, entry.name);
      return sum + (entry.isDirectory() ? size(at) : fs.statSync(at).size);
    }, 0);
  report('Android bundle', `${(size(path.join(root, 'build/android/_expo')) / 1e6).toFixed(2)} MB, ${/\((\d+) modules\)/.exec(log)?.[1] ?? '?'} modules`);
}

async function run() {
  console.log('Building ...');
  shell('npx tsx scripts/schema.ts');
  shell('npx expo export -p web --output-dir dist');
  shell('npx expo export -p web --output-dir ../../build/empty', path.join(root, 'bench/empty'));
  const office = new Office({ web: path.join(root, 'dist'), quiet: true });
  const empty = new Office({ web: path.join(root, 'build/empty'), quiet: true });
  const browser = await chromium.launch({ executablePath: findChromium() });
  const rows: Record<string, { figure: string; baseline: string }> = {};
  const bench: Bench = {
    browser,
    office,
    url: await office.start(),
    report: (name, figure, baseline = '') => (rows[name] = { figure, baseline }),
    slowPage: async (url, options) => {
      const context = await browser.newContext({ viewport: { width: 412, height: 892 }, hasTouch: true, locale: 'id-ID', timezoneId: 'Asia/Jakarta', ...options });
      const page = await context.newPage();
      await (await context.newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: 4 });
      await page.goto(url);
      return page;
    },
  };
  const baseline = await firstScreen(bench, await empty.start());
  const first = await firstScreen(bench, bench.url);
  bench.report('time to the first screen', `${Math.round(first)} ms (${(first / baseline).toFixed(1)} times)`, `${Math.round(baseline)} ms for an empty app`);
  androidBundle(bench.report);
  // every feature's own figures: bench/<feature>.ts
  for (const file of fs.readdirSync(__dirname).filter((name) => name.endsWith('.ts') && name !== 'run.ts')) {
    const { measure } = (await import(path.join(__dirname, file))) as { measure: (bench: Bench) => Promise<void> };
    office.reset();
    await measure(bench);
  }
  await browser.close();
  await Promise.all([office.stop(), empty.stop()]);
  console.table(rows);
}

if (require.main === module) void run();
