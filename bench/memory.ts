import { chromium, type Page } from '@playwright/test';

import { outletScreens } from '../e2e/builtScreens';
import { open, signedIn } from '../e2e/office';
import { findChromium } from '../scripts/chromium';
import type { Bench } from './run';
import { above, closed, outlet } from './screens';

async function memory(page: Page): Promise<number> {
  const tools = await page.context().newCDPSession(page);
  for (let time = 0; time < 3; time++) await tools.send('HeapProfiler.collectGarbage');
  const { usedSize } = await tools.send('Runtime.getHeapUsage');
  return usedSize / 1e6;
}

export async function measure({ office, url, report }: Bench) {
  // a browser goes on making machine code of what runs often, which a phone's engine doesn't: it would pass for a leak
  const args = ['--js-flags=--no-opt --no-maglev --no-sparkplug'];
  const browser = await chromium.launch({ executablePath: findChromium(), args });
  const page = await browser.newPage({ baseURL: url });
  await signedIn(page, office, 'budi');
  await open(page, 'Home');
  // what a screen's code takes when it first runs isn't lost: the same fifty come again and again
  const screens = above(outletScreens, 'Home')
    .filter((_, at, all) => at % Math.floor(all.length / 50) === 0)
    .slice(0, 50);
  const used: number[] = [];
  for (let count = 1; count <= 500; count++) {
    await open(page, ...screens[count % screens.length]!.route);
    await page.waitForTimeout(100);
    await closed(page, outlet);
    if (count === 50 || count === 500) used.push(await memory(page));
  }
  await browser.close();
  report('memory after 500 screens were opened and closed', `${used[1]!.toFixed(1)} MB`, `${used[0]!.toFixed(1)} MB after 50`);
}
