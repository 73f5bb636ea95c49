/** npm run bench: the figures to watch, each beside its baseline of the same run. `npm run bench till` measures only that. */
import { execSync } from 'node:child_process';
import fs from 'node:fs';
import path from 'node:path';
import { type Browser, type BrowserContextOptions, chromium, type Page } from '@playwright/test';

import { Office } from '@backoffice/server/office';

import { findChromium } from '../scripts/chromium';

const root = path.join(__dirname, '..');
const quiet = { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', CI: '1' };
const shell = (command: string, cwd = root) =>
  execSync(command, { cwd, env: quiet, stdio: ['ignore', 'pipe', 'pipe'], maxBuffer: 1e9 }).toString();

export type Bench = {
  browser: Browser;
  /** A new page on a processor slowed four times. */
  slowPage: (url: string, options?: BrowserContextOptions) => Promise<Page>;
  office: Office;
  url: string;
  report: (name: string, figure: string, baseline?: string) => void;
};

export const median = (numbers: number[]) => [...numbers].sort((a, b) => a - b)[Math.floor(numbers.length / 2)]!;

/** Notes when this text stands on the page, and how many modules have run by then. */
const watchStart = (text: string) => `
  let define, ran = 0;
  Object.defineProperty(window, '__d', {
    get: () => define,
    set: (real) => (define = (factory, ...rest) => real(function (...args) { ran++; return factory.apply(this, args); }, ...rest)),
  });
  (function look() { document.body?.innerText.includes('${text}') ? (window.start = { shown: performance.now(), ran }) : requestAnimationFrame(look); })();`;

type Start = { shown: number; ran: number };

/** How long each address takes to its first screen, the median of five; they take turns, so that a busy moment hits all. */
async function firstScreens({ slowPage }: Bench, ...pages: { url: string; text: string }[]): Promise<Start[]> {
  const starts: Start[][] = pages.map(() => []);
  for (let run = 0; run < 5; run++) {
    for (const [at, { url, text }] of pages.entries()) {
      const page = await slowPage('about:blank');
      await page.addInitScript({ content: watchStart(text) });
      await page.goto(url);
      const start = await page.waitForFunction(() => (window as unknown as { start?: Start }).start);
      starts[at]!.push((await start.jsonValue())!);
      await page.context().close();
    }
  }
  return starts.map((all) => ({ shown: median(all.map(({ shown }) => shown)), ran: all[0]!.ran }));
}

function androidBundle(report: Bench['report']): void {
  const log = shell('npx expo export -p android --output-dir build/android');
  const size = (folder: string): number =>
    fs.readdirSync(folder, { withFileTypes: true }).reduce((sum, entry) => {
      const at = path.join(folder, entry.name);
      return sum + (entry.isDirectory() ? size(at) : fs.statSync(at).size);
    }, 0);
  report(
    'Android bundle',
    `${(size(path.join(root, 'build/android/_expo')) / 1e6).toFixed(2)} MB, ${/\((\d+) modules\)/.exec(log)?.[1] ?? '?'} modules`,
  );
}

/** What it costs to start: beside an empty app, built with the same tools. */
async function start(bench: Bench, emptyUrl: string) {
  const [first, baseline] = (await firstScreens(bench, { url: bench.url, text: 'LOGIN' }, { url: emptyUrl, text: 'Ravika' })) as [
    Start,
    Start,
  ];
  bench.report(
    'time until LOGIN can be pressed',
    `${Math.round(first.shown)} ms (${(first.shown / baseline.shown).toFixed(1)} times)`,
    `${Math.round(baseline.shown)} ms for an empty app`,
  );
  bench.report('modules run by then', `${first.ran}`, `${baseline.ran} in an empty app`);
  androidBundle(bench.report);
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
      const context = await browser.newContext({
        viewport: { width: 412, height: 892 },
        hasTouch: true,
        locale: 'id-ID',
        timezoneId: 'Asia/Jakarta',
        ...options,
      });
      const page = await context.newPage();
      await (await context.newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: 4 });
      await page.goto(url);
      return page;
    },
  };
  const wanted = process.argv.slice(2);
  if (!wanted.length) await start(bench, await empty.start());
  // every feature's own figures: bench/<feature>.ts
  for (const name of fs.readdirSync(__dirname).flatMap((file) => /^(?!run|scrolling)(\w+)\.ts$/.exec(file)?.[1] ?? [])) {
    if (wanted.length && !wanted.includes(name)) continue;
    const { measure } = (await import(path.join(__dirname, name))) as { measure?: (bench: Bench) => Promise<void> };
    office.reset();
    await measure?.(bench);
  }
  await browser.close();
  await Promise.all([office.stop(), empty.stop()]);
  console.table(rows);
}

if (require.main === module) void run();
