import { pbfOrderTotals } from './totals';

const items = [
  { popdjmlbeli: '1.1', popdjmlkirim: 1.5, poptotal: '120000', poptotal_invoice: 150_000 },
  { popdjmlbeli: 2.2, popdjmlkirim: '1' },
];

test.each([
  ['a confirmed order comes to its invoice', { popstatus: 6, popongkir: 10_000 }, [2.5, 140_000, 10_000, 150_000]],
  ['before that to its goods and the shipping', { popstatus: '1', popongkir: '10000' }, [3.3, 120_000, 10_000, 130_000]],
  ['an unknown status counts as confirmed, missing shipping costs nothing', {}, [2.5, 150_000, 0, 150_000]],
])('%s', (_, order, [count, goods, shipping, total]) => {
  expect(pbfOrderTotals({ ...order, obats: [items[0]!, items[1]!] })).toEqual({ count, goods, shipping, total });
});

test.each(['', null])('a medicine that was not sent (%p) adds nothing', (popdjmlkirim) => {
  expect(pbfOrderTotals({ popstatus: 6, obats: [{ ...items[0], popdjmlkirim }, items[1]!] }).count).toBe(1);
});

test('without an invoice a confirmed order comes to its goods and the shipping', () => {
  const obats = [{ ...items[0], poptotal_invoice: '0' }] as const;
  expect(pbfOrderTotals({ popstatus: 6, popongkir: 5, obats: [...obats] })).toMatchObject({ goods: 120_000, total: 120_005 });
  expect(pbfOrderTotals({ popstatus: 6, popongkir: 5, obats: [{ popdjmlkirim: 1 }] })).toMatchObject({ goods: NaN, total: NaN });
});
