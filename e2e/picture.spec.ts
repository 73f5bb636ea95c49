import { expect, open, screen, signedIn, test } from './office';

const picture = `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg" width="400" height="300"><rect width="400" height="300" fill="teal"/></svg>')}`;

test('a picture is enlarged by a double tap, and never leaves the screen', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  await open(page, 'Home', { screen: 'menuFullImage', params: { uri: picture } });
  const viewer = screen(page, 'menuFullImage');
  const shown = viewer.locator('img');
  const width = async () => Math.round((await shown.boundingBox())!.width);
  await expect.poll(width).toBe(412);
  for (const grown of [515, 618]) {
    await page.mouse.dblclick(200, 400);
    await expect.poll(width).toBe(grown);
    await page.waitForTimeout(300);
  }
  await page.mouse.move(50, 400);
  await page.mouse.down();
  await page.mouse.move(400, 400, { steps: 4 });
  await page.mouse.up();
  expect((await shown.boundingBox())!.x).toBeCloseTo(0);
  await viewer.getByRole('button', { name: 'Kembali' }).click();
  await expect(viewer).toHaveCount(0);
});
