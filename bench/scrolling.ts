import type { Locator, Page } from '@playwright/test';

/** The longest list of the page. */
const list = `[...document.querySelectorAll('div')].filter((one) => one.scrollHeight > one.clientHeight + 5 && getComputedStyle(one).overflowY === 'auto').at(-1)`;

/** Scrolls on until the last row has come. */
export async function toTheEnd(page: Page, last: Locator): Promise<void> {
  while (!(await last.count())) {
    await page.evaluate(`{ const list = ${list}; list.scrollTop = list.scrollHeight; }`);
    await page.waitForTimeout(50);
  }
}

export const toTheTop = (page: Page) => page.evaluate(`${list}?.scrollTo(0, 0)`);

/** Swipes from the end of a list towards its middle and back: frames a second. A chat's end is at its top. */
export async function swiping(page: Page, first: 'up' | 'down'): Promise<string> {
  const finger = await page.context().newCDPSession(page);
  await page.evaluate(
    `{ window.frames = []; const next = (now) => requestAnimationFrame(next, window.frames.push(now)); requestAnimationFrame(next); }`,
  );
  for (let swipe = 0; swipe < 16; swipe++) {
    const way = swipe < 8 === (first === 'up') ? 1 : -1;
    await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 180, y: 300 - way * 180 }] });
    for (let step = 1; step <= 9; step++) {
      await finger.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [{ x: 180, y: 300 + way * (step * 40 - 180) }] });
      await page.waitForTimeout(12);
    }
    await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  }
  const rate = await page.evaluate<number>('(1000 * (frames.length - 1)) / (frames.at(-1) - frames[0])');
  return `${Math.round(rate)} frames a second`;
}
