import type { CartLine } from '#/sale/types';

import {
  addItem,
  changeDiscount,
  changeQuantity,
  changeUnit,
  type LineEdit,
  replaceLine,
  shortOf,
  stepQuantity,
  typeQuantity,
} from './cart';
import { item, line, mixture, prescription } from './fixtures';
import { groupHeadTotals, newHead, withGroupOf, withoutEmptyGroups } from './groups';
import { constrctInCart } from './keys';
import { calcTotalV2, changeFee, changeLevel, discountPercent, newLine, priceLine, shelfPrice } from './lines';
import { repriceCart } from './repriceCart';
import { getJmlObatInCart } from './stock';

const settings = { stgtuslah: 0, stgemba: 0 };
const quantityAfter = (edit: LineEdit) => (edit.kind === 'update' ? edit.line.pjjumlah : edit.kind);
const box = {
  hrgid: 58,
  sodid: 6,
  soid: 2,
  sonama: 'BOX',
  sodhasilkonversi: 5,
  hrgjual1: 4500,
  hrgjual2: 4000,
  hrgbeli: 3500,
  hrgpp: 3600,
};

test('amounts of a line', () => {
  const priced = priceLine(line({ hrgjual1: 1250 }, 3, { tuslah: 300, embalaser: '200' }), { discount: 10, wholeTotal: true });
  expect(priced).toMatchObject({ pjjumlah: '3.00', pjsubtotal: 3750, pjdiskon: '10.00', pjdiskontext: '375', pjtotal: 3875 });
  expect([priceLine(line({ hrgjual1: 1333.5 })).pjtotal, priceLine(line({ hrgjual1: 1333.5 }), { wholeTotal: true }).pjtotal]).toEqual([
    1333.5, 1333,
  ]);
  expect([calcTotalV2(1000.6, 0, 0), calcTotalV2(-0.5, 0, 0), calcTotalV2(29.99 * 100, 0, 0)]).toEqual([1000, 0, 2999]);

  const third = priceLine(line(), { discount: 33.333 });
  expect(third).toMatchObject({ pjdiskon: '33.33', pjdiskontext: '333', pjtotal: expect.closeTo(666.67, 6) });
  expect(changeFee(third, 'tuslah', 500)).toMatchObject({ tuslah: 500, pjtotal: 1167 });
  expect(changeFee(line({}, 1, { tuslah: 500 }), 'tuslah', -500)).toMatchObject({ tuslah: 0, pjtotal: 1000 });
  expect(changeLevel(third, 2)).toMatchObject({ hargacom: 2, pjharga: 900, pjdiskon: '10.00', pjtotal: 810 });
});

test('discounts stay between nothing and the whole', () => {
  const message = (percent: number) =>
    ((edit) => (edit.kind === 'refuse' ? edit.message : edit.kind))(changeDiscount(line({}, 2), percent));
  expect([100, 100.01, -1, NaN].map(message)).toEqual([
    'update',
    'Persentase diskon tidak boleh lebih dari 100%!',
    'Persentase diskon tidak boleh kurang dari 0%!',
    'keep',
  ]);
  expect([discountPercent(line({}, 2), 500), discountPercent(line({ hrgjual1: 0 }), 0)]).toEqual([25, NaN]);
});

test('stock that the cart leaves', () => {
  const left = (...cart: CartLine[]) => getJmlObatInCart(cart).get('1');
  expect(left(line({ stok: 15 }, 2), line({ stok: 15, sodhasilkonversi: 10 }))).toEqual({ pjjumlah: 12, pjstok: 15, pjsisastok: 3 });
  expect(left(line({ stok: 5 }, 7))?.pjsisastok).toBe(-2);
  expect(left(line({ stok: 5 }, 7), line({ stok: 5 }, 7))?.pjsisastok).toBe(0);
  const head = mixture([], { pjjumlah: '3.00' });
  expect(left(head, line({ sodhasilkonversi: 10 }, 2, { head }))?.pjjumlah).toBe(60);
});

test('typed quantities: within the stock, one reading of numbers for the whole sale', () => {
  const twoBoxes = line({ ...box, stok: 10 }, 2);
  const type = (text: string, inSearch = false) => quantityAfter(typeQuantity([twoBoxes], twoBoxes, text, { inSearch }));
  expect(['1', '2', '3', '1,5', '0,5', '0', '-1', '.', ''].map((text) => type(text))).toEqual([
    '1.00',
    '2.00',
    'refuse',
    '1.50',
    '0.50',
    'remove',
    'remove',
    'remove',
    'keep',
  ]);
  expect(['0', '.', ''].map((text) => type(text, true))).toEqual(['remove', 'keep', 'remove']);
  const service = line({ obatjenis: 'JASA', stok: 0 });
  expect(quantityAfter(typeQuantity([service], service, '99'))).toBe('99.00');
  // all of a stock that binary fractions can't write
  const tenth = line({ stok: 0.3 }, 0.1);
  expect(quantityAfter(typeQuantity([tenth], tenth, '.3'))).toBe('0.30');
});

test('minus and plus', () => {
  const last = line({ stok: 2 }, 1);
  const full = line({ stok: 2 }, 2);
  expect(quantityAfter(stepQuantity([last], last, 1))).toBe('2.00');
  expect(stepQuantity([full], full, 1)).toEqual({ kind: 'refuse', message: 'Stok tidak mencukupi (Paracetamol)!' });
  expect([quantityAfter(stepQuantity([full], full, -1)), quantityAfter(stepQuantity([last], last, -1))]).toEqual(['1.00', 'remove']);
  const half = line({ stok: 10 }, 1.5);
  expect(quantityAfter(stepQuantity([half], half, -1))).toBe('0.50');
});

test('a member of a mixture counts as often as the mixture is made', () => {
  const head = mixture([], { pjjumlah: '3.00' });
  const make = (quantity: number) => line({ stok: 10 }, quantity, { head });
  const two = make(2);
  expect(quantityAfter(stepQuantity([head, two], two, 1))).toBe('3.00');
  const three = make(3);
  expect(quantityAfter(stepQuantity([head, three], three, 1))).toBe('refuse');
  expect(quantityAfter(changeQuantity([head, three], three, 4))).toBe('refuse');
  expect([2, 3].map((stok) => addItem([head], item({ stok }), { level: 1, settings, head }).kind)).toEqual(['refuse', 'new']);
});

test('more of a mixture wants stock for every member, less of it never does', () => {
  const head = mixture([], { pjjumlah: '2.00' });
  const cart = [head, line({ stok: 8 }, 3, { head }), line({ obatid: 2, stok: 0 }, 1, { head, obatjenis: 'JASA' })];
  expect(stepQuantity(cart, head, 1)).toEqual({ kind: 'refuse', message: 'Stok tidak mencukupi (Puyer)!' });
  expect(shortOf(cart, head, 3)).toBe(cart[1]);
  // what else the cart takes of the item counts once, in whatever order: 3 of the mixture, 20 loose, and 280 in another mixture
  const often = mixture([head], { pjjumlah: '14.00' });
  const more = (stok: number) => {
    const lines = [line({ stok }, 20), head, line({ stok }, 7, { head }), often, line({ stok }, 20, { head: often })];
    return [lines, lines.toReversed()].map((all) => quantityAfter(stepQuantity(all, head, 1)));
  };
  expect([321, 320].map(more)).toEqual([
    ['3.00', '3.00'],
    ['refuse', 'refuse'],
  ]);
  const outOfStock = [head, line({ stok: 0 }, 1, { head })];
  expect(quantityAfter(stepQuantity(outOfStock, head, -1))).toBe('1.00');
  expect(quantityAfter(stepQuantity(cart, { ...head, pjjumlah: '1' }, -1))).toBe('remove');
});

test('another unit takes its own price, cost and conversion, at the level of the customer', () => {
  const strip = line({ stok: 100 }, 2, { tuslah: 100, pjdiskon: '50.00' });
  const edit = changeUnit([strip], strip, item({ ...box, hrgdiskon2: 10 }), { level: 2 });
  expect(edit).toMatchObject({
    kind: 'update',
    line: {
      sonama: 'BOX',
      flax: 'obat58',
      flaxR: 'obat58',
      pjjumlah: '2.00',
      hargacom: 2,
      pjharga: 4000,
      pjdiskon: '10.00',
      pjtotal: 7300,
      pjkonversi: 5,
      pjhasilkonversi: 5,
      pjhargabeli: 3500,
      pjhpp: 3600,
    },
  });
  expect(changeUnit([strip, line(box)], strip, item(box), { level: 1 })).toEqual({
    kind: 'refuse',
    message: 'Obat Paracetamol dengan satuan BOX sudah ada didalam keranjang.',
  });

  const few = line({ stok: 10 }, 2);
  // two boxes are all that is there
  expect([few, line({ stok: 9 }, 2)].map((two) => changeUnit([two], two, item(box), { level: 1 }).kind)).toEqual(['update', 'refuse']);
});

test('an editor goes back to the unit that its line was opened with', () => {
  const opened = line({}, 2);
  const there = changeUnit([opened], opened, item(box), { level: 1, opened });
  const back = there.kind === 'update' && changeUnit([opened], there.line, item(), { level: 1, opened });
  expect(back).toMatchObject({ kind: 'update', line: { sonama: 'STRIP', pjtotal: 2000 } });
});

test('an edited line takes the place of the one it was opened from', () => {
  const [first, second] = [line({}, 1), line({ obatid: 2, hrgid: 60 })];
  const boxes = line(box, 4);
  const names = (cart: CartLine[]) => cart.map(({ sonama, obatid, pjjumlah }) => `${obatid} ${sonama} ${pjjumlah}`);
  expect(names(replaceLine([first, second], first, priceLine(first, { quantity: 3 })))).toEqual(['1 STRIP 3.00', '2 STRIP 1.00']);
  expect(names(replaceLine([first, second], first, boxes))).toEqual(['1 BOX 4.00', '2 STRIP 1.00']);
  expect(names(replaceLine([first, second, line(box)], first, boxes))).toEqual(['2 STRIP 1.00', '1 BOX 4.00']);
  expect(names(replaceLine([second], first, boxes))).toEqual(['2 STRIP 1.00']);
});

test('an item is added once, then counted up while the stock lasts', () => {
  const found = item({ stok: 2 });
  const options = { level: 1, settings: { stgtuslah: 100, stgemba: '50' } } as const;
  const first = addItem([], found, options);
  const [added] = first.kind === 'new' ? first.lines([]) : [];
  expect(added).toMatchObject({ pjjumlah: '1.00', pjtotal: 1150, flax: 'obat57', flaxR: 'obat57', poin: '0', satuan: '[]' });
  const second = addItem([added!], found, options);
  expect(second).toMatchObject({ kind: 'update', index: 0, line: { pjjumlah: '2.00', pjtotal: 2150 } });
  expect(addItem([priceLine(added!, { quantity: 2 })], found, options)).toEqual({
    kind: 'refuse',
    message: 'Stok tidak mencukupi (Paracetamol)!',
  });
  expect(addItem([], item({ stok: 0 }), options).kind).toBe('refuse');
  expect(addItem([], item({ stok: 0, obatjenis: 'JASA' }), options).kind).toBe('new');
});

test.each([
  [5, 10, '0.50', 500],
  [1, 200, '1.00', 1000],
  [0.1, 10, '1.00', 1000],
])('the first quantity with %p in stock and %p to the unit', (stok, sodhasilkonversi, pjjumlah, pjtotal) => {
  expect(newLine(item({ stok, sodhasilkonversi }), { level: 1, settings, units: [] })).toMatchObject({ pjjumlah, pjtotal });
});

test('the head of a prescription comes with its first line', () => {
  const head = prescription([]);
  const lines = (cart: CartLine[]) =>
    ((edit) => (edit.kind === 'new' ? edit.lines([]).map(constrctInCart) : []))(addItem(cart, item(), { level: 1, settings, head }));
  expect(lines([])).toEqual(['resep1&resep1&resep1&null&resep1', 'resep1&resep1&1&5&57']);
  expect(lines([head])).toHaveLength(1);
});

test('group numbers are never used twice', () => {
  const [first, second] = [mixture([]), mixture([mixture([])])];
  expect(newHead([second!], 'racikan').flax).toBe('racikan3');
  expect(newHead([second!, first!], 'racikan').flax).toBe('racikan3');
  expect(newHead([second!], 'resep')).toMatchObject({ flax: 'resep1', obatnama: 'R1', poin: '2' });
});

test('heads add up their groups; other lines stay the same objects', () => {
  const head = prescription([]);
  const inside = mixture([], { pjjumlah: '2.00' }, head);
  const alone = mixture([inside], { subtotal: 9, total: 9 });
  const cart = [
    line(),
    head,
    inside,
    line({ hrgjual1: 3000 }, 1, { head: inside }),
    line({ hrgjual1: 2500 }, 2, { head, tuslah: 100 }),
    alone,
  ];
  const summed = groupHeadTotals(cart);
  expect(summed.map(({ subtotal, total }) => [subtotal, total])).toEqual([
    [undefined, undefined],
    [11000, 11100],
    [3000, 3000],
    [undefined, undefined],
    [undefined, undefined],
    [0, 0],
  ]);
  expect(summed[0]).toBe(cart[0]);
  expect(groupHeadTotals(summed).every((same, index) => same === summed[index])).toBe(true);
  expect(withoutEmptyGroups([head, inside, alone, cart[0]!])).toEqual([cart[0]]);
});

test('a group goes back to what it was; what was scanned meanwhile stays', () => {
  const head = mixture([]);
  const before = groupHeadTotals([line({ obatid: 7 }), head, line({}, 2, { head }), line({ obatid: 2 }, 1, { head })]);
  const scanned = line({ obatid: 8 });
  const counted = line({ obatid: 7 }, 2);
  const cart = groupHeadTotals([counted, before[1]!, line({}, 5, { head }), scanned]);
  expect(withGroupOf(before, cart, head)).toEqual([counted, ...before.slice(1), scanned]);
  expect(withGroupOf(before, before, head)).toEqual(before);
});

test('the shelf price follows the line and holds the tax', () => {
  expect(shelfPrice(item(), { level: 2, tax: '10' })).toBeCloseTo(891);
  expect(shelfPrice(item(), { level: 2, tax: 0, line: line() })).toBe(1000);
  expect(shelfPrice(item({ hrgjual3: null }), { level: 3, tax: 0 })).toBeNull();
});

test('another customer: other units and prices, and a word on each line that cannot follow', async () => {
  const head = mixture([]);
  const cart = [
    line({}, 2),
    line({ obatid: 2, obatnama: 'Amoxicillin', hrgid: 60, stok: 3 }, 2),
    line({ obatid: 3, obatnama: 'Vitamin C', hrgid: 61 }),
    line({ obatid: 4, obatnama: 'Sirup', hrgid: 62 }, 1, { satuan: 'false' }),
    head,
    line({ obatid: 5, obatnama: 'CTM', hrgid: 63, hrgjual2: 50 }, 1, { head }),
    line({ obatid: 6, obatnama: 'Konsultasi', obatjenis: 'JASA', hrgid: 64 }, 1, { satuan: '[]' }),
  ];
  const priceIn = async ({ obatid }: { obatid: unknown }) =>
    obatid === 3
      ? undefined
      : item({ ...box, obatid: Number(obatid), obatnama: cart[Number(obatid) - 1]!.obatnama, stok: obatid === 2 ? 3 : 100 });
  const customer = { jenisharga: 2, jenissatuan: 2 } as const;
  const repriced = (await repriceCart(cart, customer, priceIn))!;
  expect(repriced.cart.map(({ obatnama, sonama, pjharga, total }) => [obatnama, sonama, pjharga, total])).toEqual([
    ['Paracetamol', 'BOX', 4000, undefined],
    ['Amoxicillin', 'STRIP', 900, undefined],
    ['Sirup', 'STRIP', 900, undefined],
    ['Puyer', null, 0, 45],
    ['CTM', 'STRIP', 50, undefined],
    ['Konsultasi', 'STRIP', 900, undefined],
  ]);
  expect(repriced.messages).toEqual([
    'Stok tidak mencukupi (Amoxicillin)!',
    'Vitamin C: Gagal mengambil informasi harga satuan BOX!',
    'Sirup: [C012] Gagal mengubah Satuan Pelanggan!',
  ]);
  expect(await repriceCart(cart, customer, async (one) => one.obatid !== 3 && priceIn(one))).toBeUndefined();
});

test('another customer: a unit that the cashier has chosen stays', async () => {
  const cart = [line({ sodid: 4, sonama: 'TABLET' }), line({ obatid: 2, hrgid: 60 })];
  const repriced = await repriceCart(cart, { jenisharga: 1, jenissatuan: 2 }, async () => item({ ...box, obatid: 2 }));
  expect(repriced!.cart.map(({ sonama }) => sonama)).toEqual(['TABLET', 'BOX']);
});

test('what another customer buys in larger units comes from one stock, also when a prescription holds the item too', async () => {
  const head = prescription([]);
  const cart = [line({ stok: 8 }), head, line({ stok: 8 }, 1, { head })];
  const repriced = (await repriceCart(cart, { jenisharga: 1, jenissatuan: 2 }, async () => item({ ...box, stok: 8 })))!;
  expect(repriced.cart.map(({ sonama }) => sonama)).toEqual(['BOX', null, 'STRIP']);
  expect(repriced.messages).toEqual(['Stok tidak mencukupi (Paracetamol)!']);
});
