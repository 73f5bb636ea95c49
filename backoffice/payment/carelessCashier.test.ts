import { Office } from '@backoffice/server/office';

import { carelessDay } from '../../bench/carelessCashier';

test('a careless cashier on a failing network loses no sale, doubles none and is told nothing wrong', async () => {
  jest.spyOn(console, 'log').mockImplementation(() => {});
  const shop = new Office({ quiet: true });
  // short days: on a long one the app is closed sooner or later, and finds then what it had forgotten
  for (let seed = 1; seed <= 15; seed++) {
    expect(await carelessDay(shop, { count: 20, seed })).toMatchObject({
      sold: 20,
      lost: 0,
      doubled: 0,
      misreported: 0,
      kept: 0,
      stories: [],
    });
  }
});
