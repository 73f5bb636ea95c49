import { getMetodeBayar, orderSums } from './sums';

const order = { obat: [{ pjdhargajual: '50', pjdjumlah: 2 }], pjsoaid: 0, pjongkir: 9, pjnominalpromo: 0, pjbayar: 100 };

test.each([
  ['an order of the own shop', {}, { goods: 100, shipping: 9, discount: 0, total: 109 }],
  ['one of another platform', { pjsoaid: 5 }, { goods: 100, shipping: 0, discount: 0, total: 100 }],
  ['one of the platform that leaves the shipping to us', { pjsoaid: 9 }, { goods: 100, shipping: 9, discount: 0, total: 109 }],
  ['one with a promotion', { pjnominalpromo: 10, pjbayar: 95 }, { goods: 100, shipping: 9, discount: 15, total: 94 }],
  ['one whose payment has the promotion in it', { pjnominalpromo: 10, pjbayar: 115 }, { goods: 100, shipping: 9, discount: 0, total: 109 }],
  ['one without items', { obat: [] }, { goods: NaN, shipping: 9, discount: 0, total: NaN }],
  ['one whose payment is unknown', { pjnominalpromo: 10, pjbayar: null }, { goods: 100, shipping: 9, discount: NaN, total: NaN }],
])('%s', (_, change, sums) => {
  expect(orderSums({ ...order, ...change })).toEqual(sums);
});

test.each([
  ['Dompi', 5000, 'Dompi'],
  ['Transfer', 0, 'Transfer'],
  ['Transfer', '5000', 'Dompi & Transfer'],
  ['Transfer', null, ''],
])('paid by %s with %s from the wallet: "%s"', (pjmetodebayar, pjdompi, text) => {
  expect(getMetodeBayar({ pjmetodebayar, pjdompi })).toBe(text);
});
