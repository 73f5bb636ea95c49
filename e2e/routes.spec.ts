import type { Page } from '@playwright/test';

import { homeRoutes, nestedStacks } from '../src/app/routeNames';
import { screens } from '../src/app/screens';
import { expect, open, signedIn, test } from './office';

type State = { routes: { name: string; state?: State }[] };
const namesIn = ({ routes }: State): string[] => routes.flatMap(({ name, state }) => [name, ...(state ? namesIn(state) : [])]);
const openRoutes = async (page: Page) =>
  namesIn(await page.evaluate(() => (globalThis as unknown as { ravika: { getRootState: () => State } }).ravika.getRootState()));

test('every route of the home and of its nested stacks opens under its name', async ({ page, office }) => {
  // the app writes each route that it comes to into the console; some screens lead on at once
  const seen = new Set<string>();
  page.on('console', (message) => seen.add(message.text()));
  const failures: string[] = [];
  page.on('pageerror', (error) => failures.push(error.message));
  await signedIn(page, office, 'budi');
  for (const name of homeRoutes) {
    const inner: readonly string[] = name in nestedStacks ? nestedStacks[name as keyof typeof nestedStacks] : [name];
    for (const entry of inner) {
      seen.clear();
      await open(page, 'Home', { screen: name, ...(entry !== inner[0] && { params: { screen: entry } }) });
      await expect.poll(async () => [...seen, ...(await openRoutes(page))], { message: entry }).toContain(entry);
    }
  }
  expect(failures).toEqual([]);
});

/** What can be tapped or typed in on the screen in front without a role, or without a name that a screen reader could say. */
function namelessControls(): string[] {
  const controls =
    'a, button, input, textarea, select, [tabindex="0"]:not([role="presentation"]), [role="button"], [role="switch"], [role="radio"], [role="checkbox"], [role="tab"]';
  const hidden = (element: Element) => element.closest('[aria-hidden="true"]') !== null;
  const textOf = (node: Node): string => {
    if (!(node instanceof Element)) return node.textContent ?? '';
    return hidden(node) ? '' : (node.getAttribute('aria-label') ?? [...node.childNodes].map(textOf).join(' '));
  };
  return [...document.querySelectorAll(controls)]
    .filter((element) => element.getClientRects().length > 0 && !hidden(element))
    .filter((element) => {
      const hasRole = element.hasAttribute('role') || element.matches('a, button, input, textarea, select');
      // the letters of icon fonts say nothing
      return !hasRole || !/[^\p{Co}\s]/u.test(textOf(element) + (element.getAttribute('placeholder') ?? ''));
    })
    .map((element) => element.outerHTML.slice(0, 200));
}

test('every control has a role and a name', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  const signIn = ['roleScreen', 'loginScreen', 'forgotpasswordScreen'].map((name) => [name, {}] as const);
  const home = [...homeRoutes.filter((name) => name in screens), 'akunsScreen'].map(
    (screen) => ['Home', screen === 'akunsScreen' ? { screen: 'screenDashboard', params: { screen } } : { screen }] as const,
  );
  for (const route of [...home, ...signIn]) {
    await open(page, ...route);
    // most screens fill up with what the server answers
    await page.waitForTimeout(400);
    expect(await page.evaluate(namelessControls), JSON.stringify(route)).toEqual([]);
  }
});
