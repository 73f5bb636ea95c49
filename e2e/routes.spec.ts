import { homeRoutes, nestedStacks } from '../src/app/routeNames';
import { expect, open, screen, test } from './office';

test('every route of the home and of its nested stacks opens under its name', async ({ page }) => {
  await page.goto('/');
  for (const name of homeRoutes) {
    await open(page, 'Home', { screen: name });
    const inner: readonly string[] = name in nestedStacks ? nestedStacks[name as keyof typeof nestedStacks] : [name];
    await expect(screen(page, inner[0]!), name).toBeVisible();
    for (const entry of inner.slice(1)) {
      await open(page, 'Home', { screen: name, params: { screen: entry } });
      await expect(screen(page, entry), entry).toBeVisible();
    }
  }
});
