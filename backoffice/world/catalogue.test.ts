import { catalogue } from './catalogue';

test('some 2,000 items, each with its own codes and price records', () => {
  const all = catalogue();
  expect(all.length).toBeGreaterThan(1900);
  for (const key of ['obatid', 'obatkode', 'obatnama'] as const) expect(new Set(all.map((item) => item[key])).size).toBe(all.length);
  const prices = all.flatMap((item) => item.units.map((unit) => unit.hrgid));
  expect(new Set(prices).size).toBe(prices.length);
});
