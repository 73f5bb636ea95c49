import type { Page } from '@playwright/test';

import { homeRoutes, nestedStacks } from '../src/app/routeNames';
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
