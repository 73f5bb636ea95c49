import { calculateTotal } from './split';

test.each([
  ['coins first, then the wallet', 100_000, { tikro: 30_000, dompi: 50_000 }, 'both', [30_000, 50_000, 20_000]],
  ['coins for all of it leave the wallet alone', 100_000, { tikro: 120_000, dompi: 50_000 }, 'both', [100_000, 0, 0]],
  ['the wallet alone', 100_000, { tikro: 30_000, dompi: 100_000 }, 'dompi', [0, 100_000, 0]],
  ['nothing that is switched off', 100_000, { tikro: 30_000, dompi: 50_000 }, '', [0, 0, 100_000]],
])('%s', (_, total, balances, on, shares) => {
  const split = calculateTotal(total, balances, { tikroOn: on === 'both', dompiOn: on === 'both' || on === 'dompi' });
  expect([split.tikroTerpakai, split.dompiTerpakai, split.tagihan]).toEqual(shares);
});
