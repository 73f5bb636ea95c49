import type { Page } from '@playwright/test';

import { doctorScreens, outletScreens } from './builtScreens';
import { faintTexts } from './contrast';
import { expect, open, signedIn, test } from './office';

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

/** Their texts have colours that the back office gives. */
const givenColours = new Set(['loginScreen']);

for (const [user, screens] of Object.entries({ budi: outletScreens, drratna: doctorScreens })) {
  test.describe(user, () => {
    // one signed-in page for all of them
    let page: Page;
    const seen = new Set<string>();
    const failures: string[] = [];
    test.beforeAll(async ({ browser, running }) => {
      page = await browser.newPage({ baseURL: running.url });
      // the app writes each route that it comes to into the console; some screens lead on at once
      page.on('console', (message) => seen.add(message.text()));
      page.on('pageerror', (error) => failures.push(error.message));
      await signedIn(page, running.office, user);
    });

    for (const { way, route } of screens) {
      test(`${way.join(' > ')} opens under its route; its controls have a role and a name, its texts can be read`, async () => {
        seen.clear();
        await open(page, ...route);
        await expect.poll(() => [...seen]).toContain(way.at(-1));
        // most screens fill up with what the server answers
        await page.waitForTimeout(400);
        expect(await page.evaluate(namelessControls)).toEqual([]);
        if (!givenColours.has(way.at(-1)!)) expect(await page.evaluate(faintTexts)).toEqual([]);
        expect(failures.splice(0)).toEqual([]);
      });
    }
  });
}
