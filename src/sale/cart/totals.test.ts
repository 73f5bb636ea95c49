import type { CartLine, MemberPromotion } from '#/sale/types';

import { line, mixture, prescription } from './fixtures';
import { chosenPromotion, memberDiscount } from './promotions';
import { saleTotals } from './totals';

const plain = (pjtotal: number) => [line({ hrgjual1: pjtotal })];
const puyer = (pjjumlah: string, total: number, members: Partial<CartLine>[]) => {
  const head = mixture([], { pjjumlah, total });
  return [head, ...members.map((member) => line({}, 1, { head, ...member }))];
};

test.each([
  // cart, invoice, promotion, options, expected
  ['tax', plain(123), { pjpajak: '10' }, 0, {}, { subtotal: 123, pajaktext: 12.3, total: 135.3, selisihPembulatan: 0 }],
  ['rounding up', plain(123), { pjpajak: '10' }, 0, { step: 100 }, { totalTanpaPembulatan: 135.3, total: 200, selisihPembulatan: 64.7 }],
  ['an exact multiple stays', plain(200), {}, 0, { step: 100 }, { total: 200 }],
  ['the till rounds up as the payment does', plain(12300.4), {}, 0, { step: 100 }, { total: 12300 }],
  [
    'an exact multiple of binary fractions stays',
    [line({ hrgjual1: 66.7 }, 3), line({ hrgjual1: 99.9 })],
    {},
    0,
    { step: 100 },
    { total: 300 },
  ],
  [
    'whole rupiah',
    plain(10050),
    { pjpajak: '11' },
    0,
    { wholeRupiah: true, step: 100 },
    { pajaktext: 1105.5, totalTanpaPembulatan: 11156, total: 11200 },
  ],
  [
    'tax after discount and promotion, fee after tax',
    plain(1000),
    { pjdiskontext: '100', pjpajak: '10', pjbiaya: '50' },
    400,
    {},
    { pajaktext: 50, total: 600 },
  ],
  ['change', plain(10000), { pjtunai: '20000' }, 0, {}, { change: 10000 }],
  ['too little cash', plain(10000), { pjtunai: '5000' }, 0, {}, { change: 0 }],
  ['an empty cart gives no change', [], { pjtunai: '5000' }, 0, {}, { total: 0, change: 0 }],
  ['fees of a mixture count once', puyer('3', 50, [{ tuslah: 5 }, {}]), {}, 0, {}, { subtotal: 140 }],
  [
    'fees of two members',
    puyer('3', 6000, [
      { tuslah: 500, embalaser: 500 },
      { tuslah: '500', embalaser: '500' },
    ]),
    {},
    0,
    {},
    { subtotal: 14000 },
  ],
  [
    'a prescription counts by its head',
    [prescription([], { total: 50000, pjjumlah: '2' }), line({}, 9, { flax: 'resep1', flaxR: 'resep1', pjdiskontext: '7' })],
    {},
    0,
    {},
    { subtotal: 50000, diskon: 7 },
  ],
])('totals: %s', (_, cart, invoice, promotion, options, expected) => {
  const totals = saleTotals(cart, invoice, promotion, options);
  for (const [name, value] of Object.entries(expected))
    expect({ [name]: totals[name as keyof typeof totals] }).toEqual({ [name]: expect.closeTo(value, 6) });
});

const off = { pjpromo: 0, pjnominalpromo: 0, pjdiskonpromo: 0, diskonString: '' };
const member = { pasid: 7, pasmember: true, passaldopoin: 15000 };
const tiers = (...[minimums, percents, caps]: [number, number, number][]) =>
  Object.fromEntries(
    [1, 2, 3].flatMap((tier, index) => [
      [`stgmemberdiskonmin${tier}`, `${minimums![index]}.00`],
      [`stgmemberdiskon${tier}`, `${percents![index]}.00`],
      [`stgmemberdiskontext${tier}`, `${caps![index]}.00`],
    ]),
  );
const settings = (fields: object) => ({ stgmemberdiskonstatus: '1', ...fields }) as MemberPromotion;
const usual = settings({
  ...tiers([100000, 250000, 0], [5, 10, 90], [0, 20000, 0]),
  stgmemberkupondiskon: '10.00',
  stgmemberkupondiskontext: '3000',
});

test('member discount: the tier reached, up to its highest amount', () => {
  expect(memberDiscount(plain(300000), member, usual)).toEqual({
    pjpromo: 1,
    pjnominalpromo: 20000,
    pjdiskonpromo: expect.closeTo(6.6667, 3),
    diskonString: 'Diskon hingga 20.000 dengan minimal belanja 250.000',
  });
  expect(memberDiscount(plain(100000), member, usual)).toMatchObject({
    pjnominalpromo: 5000,
    diskonString: 'Diskon 5.00% dengan minimum belanja 100.000',
  });
  // the third tier is tried first, whatever its minimum
  const upsideDown = settings(tiers([0, 100000, 50000], [0, 10, 1], [0, 0, 0]));
  expect(memberDiscount(plain(120000), member, upsideDown)).toMatchObject({ pjnominalpromo: 1200, pjdiskonpromo: 1 });
});

test('no member discount below every tier, without a member, or switched off', () => {
  expect(memberDiscount(plain(99000), member, usual)).toEqual(off);
  expect(memberDiscount(plain(300000), { ...member, pasid: '' }, usual)).toEqual(off);
  expect(memberDiscount(plain(300000), { ...member, pasmember: false }, usual)).toEqual(off);
  expect(memberDiscount(plain(300000), member, { ...usual, stgmemberdiskonstatus: '2' })).toEqual(off);
});

test('the chosen promotion', () => {
  const choice = { diskonmemberSelected: false, kuponmemberSelected: false, poinmemberSelected: false };
  const promotion = (bought: number, chosen: Partial<typeof choice>) =>
    Object.values(chosenPromotion(plain(bought), member, usual, { ...choice, ...chosen }));
  expect(promotion(40000, {})).toEqual([0, 0, 0]);
  expect(promotion(99000, { diskonmemberSelected: true })).toEqual([1, 0, 0]);
  expect(promotion(20000, { kuponmemberSelected: true })).toEqual([2, 2000, 10]);
  expect(promotion(60000, { kuponmemberSelected: true })).toEqual([2, 3000, 5]);
  expect(promotion(40000, { poinmemberSelected: true })).toEqual([3, 15000, 37.5]);
  expect(promotion(10000, { poinmemberSelected: true })).toEqual([3, 10000, 100]);
});
