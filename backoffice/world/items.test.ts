import { World } from '@backoffice/server/world';

import { itemOf, items, priceRow, stockOf, takeStock } from './items';

test('some 2,000 items, each with its own codes and price records', () => {
  const all = items(new World());
  expect(all.length).toBeGreaterThan(1900);
  for (const key of ['obatid', 'obatkode', 'obatnama'] as const) expect(new Set(all.map((item) => item[key])).size).toBe(all.length);
  const prices = all.flatMap((item) => item.units.map((unit) => unit.hrgid));
  expect(new Set(prices).size).toBe(prices.length);
});

test('stock goes down by base units, first the batch that expires first, and never below nothing', () => {
  const world = new World();
  expect(stockOf(world, '101', 1, 1)).toBe(300);
  expect(takeStock(world, '101', 1, 1, 150)).toBe(true);
  expect(takeStock(world, '101', 1, 1, 151)).toBe(false);
  expect([stockOf(world, '101', 1, 1), stockOf(world, '102', 1, 1)]).toEqual([150, 300]);
  expect(priceRow(world, '101', 1, itemOf(world, 1))).toMatchObject({ sonama: 'Strip', hrgjual1: 4900, stok: 150 });
});
