import { item } from '#/sale/cart/fixtures';

import { partsOf } from './templates';

test('rows of a template that are one item in one unit make one line', () => {
  const row = (sodid: number, jumlah: number | null) =>
    ({ ...item({ sodid }), jumlah, orharga: 1 }) as unknown as Parameters<typeof partsOf>[0][number];
  expect(partsOf([row(5, 0.1), row(6, 1), row(5, 0.2), row(5, null)])).toMatchObject([
    { sodid: 5, jumlah: 1.3 },
    { sodid: 6, jumlah: 1 },
  ]);
});
