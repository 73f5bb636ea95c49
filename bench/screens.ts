import type { Page } from '@playwright/test';

import { type BuiltScreen, doctorScreens, outletScreens } from '../e2e/builtScreens';
import { open, signedIn } from '../e2e/office';
import { type Bench, median } from './run';

type Answers = Record<string, [status: number, text: string]>;

/** Notes every answer, and gives those that it has at once. */
const instantServer = (answers: Answers) => {
  const ask = window.fetch;
  Object.assign(window, { answers });
  window.fetch = async (address, init) => {
    // a signed address is another one each time
    const name = `${String(address).replace(/[?&]X-Amz-[^&]*/g, '')} ${typeof init?.body === 'string' ? init.body : ''}`;
    const known = answers[name];
    if (known) return new Response(known[1], { status: known[0], headers: { 'content-type': 'application/json' } });
    const reply = await ask(address, init);
    if (/json/.test(reply.headers.get('content-type') ?? '')) answers[name] = [reply.status, await reply.clone().text()];
    return reply;
  };
};

const never = 2000;

/**
 * Opens a screen, and gives the milliseconds until it shows more than a spinner, and none comes after it. One below rows only
 * says that there are more.
 */
const opened = (page: Page, { way, route }: BuiltScreen) =>
  page.evaluate<number>(`new Promise((done) => {
    const start = performance.now();
    const passed = () => performance.now() - start;
    let shown = 0;
    const isBelowRows = (bar) => {
      for (let one = bar; one; one = one.parentElement) if (getComputedStyle(one).overflowY === 'auto' && one.innerText) return true;
      return false;
    };
    const look = () => {
      const screen = [...document.querySelectorAll('[data-testid="screen ${way.at(-1)}"]')].at(-1);
      const loads = [...document.querySelectorAll('[role=dialog] [role=progressbar]'), ...(screen?.querySelectorAll('[role=progressbar]') ?? [])];
      if (!screen?.textContent || !loads.every(isBelowRows)) shown = 0;
      else shown ||= passed();
      if ((shown && passed() - shown > 100) || passed() > ${never}) done(shown || passed());
      else requestAnimationFrame(look);
    };
    ravika.navigate(...${JSON.stringify(route)});
    requestAnimationFrame(look);
  })`);

/** Back to the home, until nothing is left to do. */
export const closed = (page: Page, [name, first]: readonly [string, string]) =>
  page.evaluate(
    `new Promise((done) => { ravika.navigate('${name}', { screen: '${first}', pop: true }); setTimeout(() => requestIdleCallback(done, { timeout: 1000 }), 50); })`,
  );

export const outlet = ['Home', 'screenDashboard'] as const;
const practice = ['HomeDokter', 'screenDashboardDokter'] as const;
export const above = (screens: BuiltScreen[], home: string) =>
  screens.filter(({ route, way }) => route[0] === home && !way[0]!.startsWith('screenDashboard'));

/** The same screen as somebody taps on it, again and again. */
async function reopened(page: Page, name: string) {
  const times: number[] = [];
  for (let time = 0; time < 7; time++) {
    times.push(await opened(page, { way: [name], route: [name, {}] }));
    await page.evaluate(`new Promise((done) => { ravika.goBack(); setTimeout(() => requestIdleCallback(done, { timeout: 1000 }), 50); })`);
  }
  return median(times);
}

export async function measure({ office, url, slowPage, report, browser }: Bench) {
  const times: [name: string, time: number][] = [];
  for (const [user, home, screens] of [
    ['drratna', practice, above(doctorScreens, 'HomeDokter')],
    ['budi', outlet, above(outletScreens, 'Home')],
  ] as const) {
    let answers: Answers = {};
    let usable = screens;
    // the first round learns the answers, and which screens need what was tapped before them; the second one what it has stored
    for (const slow of [false, false, true]) {
      const page = slow ? await slowPage('about:blank', { baseURL: url }) : await browser.newPage({ baseURL: url });
      await page.addInitScript(instantServer, answers);
      await signedIn(page, office, user);
      await open(page, home[0]);
      const round = usable;
      usable = [];
      for (const screen of round) {
        await closed(page, home);
        const time = await opened(page, screen);
        if (slow) times.push([screen.way.at(-1)!, time]);
        else if (time < never) usable.push(screen);
      }
      if (slow && user === 'budi') {
        await closed(page, home);
        const alone = await reopened(page, 'menuFollower');
        for (const { way, route } of round.slice(0, 12)) await opened(page, { way, route });
        const over = await reopened(page, 'menuFollower');
        report('screens: one more above a dozen', `${Math.round(over)} ms`, `${Math.round(alone)} ms above the home`);
      }
      answers = await page.evaluate(() => (window as unknown as { answers: Answers }).answers);
      await page.context().close();
    }
  }
  times.sort(([, one], [, other]) => other - one);
  report('screens: open within 300 ms', `${times.filter(([, time]) => time <= 300).length} of ${times.length}`);
  for (const [name, time] of times.slice(0, 10)) report(`screens: ${name}`, `${Math.round(time)} ms`);
}
