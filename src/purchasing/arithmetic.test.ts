import {
  countHeadPem,
  countHrgPpnMargin,
  countUbahJumlah,
  fixed2,
  roundPrices,
  setHeaderField,
  setLineField,
  setSellPrice,
  setUnit,
  toVerify,
} from './arithmetic';
import { pembelianReducer, type PurchaseHeader, type PurchaseLine, type Settings } from './purchase';

const { pemHeader } = pembelianReducer(undefined, { type: '' });
const header = (more: Partial<PurchaseHeader> = {}): PurchaseHeader => ({ ...pemHeader, ...more });
const line = (more: Partial<PurchaseLine>): PurchaseLine => ({ diskon: '0', jumlah: '1', ...more }) as PurchaseLine;
const settings = (
  jual_atau_margin: number,
  hpp_atau_hnaPpn: number,
  margin_minus_atau_tidak = 1,
  stgpbfbulat: string | number = 0,
): Settings => ({
  jual_atau_margin,
  hpp_atau_hnaPpn,
  margin_minus_atau_tidak,
  stgpbfbulat,
});

test.each<[string, Settings, Partial<PurchaseLine>, Partial<PurchaseLine>]>([
  ['margins follow prices, on the cost', settings(1, 1), { hrgjual1: '120' }, { hrgjual1: '120.00', hrgmargin1: '26.44' }],
  ['settings may come as texts', settings('1' as never, '1' as never), { hrgjual1: '120' }, { hrgmargin1: '26.44' }],
  [
    'no price lies below the cost',
    settings(1, 1, 2),
    { hrgjual1: '90', hrgjual2: '120' },
    { hrgjual1: '95.85', hrgmargin1: '1.00', hrgjual2: '120.00' },
  ],
  ['nor at it', settings(1, 1, 2), { hrgjual1: '94.905' }, { hrgjual1: '95.85', hrgmargin1: '1.00' }],
  [
    'nor below the price with tax, where that is the base',
    settings(1, 2, 2),
    { hrgjual1: '100' },
    { hrgjual1: '112.11', hrgmargin1: '1.00' },
  ],
  ['prices follow margins', settings(2, 1), { hrgmargin1: '25' }, { hrgjual1: '118.63', hrgmargin1: '25.00' }],
  [
    'but what came for nothing is not sold for nothing',
    settings(2, 1),
    { diskon: '100', hrgjual1: '50', hrgmargin1: '25' },
    { hrgpp: '0.00', hrgjual1: '50.00', hrgmargin1: '25.00' },
  ],
  ['on the price with tax', settings(2, 2), { hrgmargin1: '25' }, { hrgjual1: '138.75' }],
  [
    'unknown settings leave them as they are',
    settings(0, 0),
    { hrgjual1: '50', hrgmargin1: '7' },
    { hrgjual1: '50.00', hrgmargin1: '7.00' },
  ],
  ['what cost nothing', settings(1, 1), { hrgbeli: '0', hrgjual1: '50' }, { hrgpp: '0.00', hrgmargin1: '100.00' }],
  ['nor do they change while nobody knows the cost', settings(2, 1), { hrgbeli: null as never, hrgjual1: '50' }, { hrgjual1: '50.00' }],
  [
    'what is no number counts as nothing',
    settings(1, 1, 2),
    { hrgbeli: 'x', hrgjual1: '', diskon: '-' },
    { hrgpp: '0.00', hrgjual1: '0.00' },
  ],
])('selling prices: %s', (_, how, given, expected) => {
  const bought = line({ hrgbeli: '100', diskon: '10', ...given });
  expect(countHrgPpnMargin(bought, header({ pemodiskon: '5', pemopajak: '11' }), how, fixed2)).toMatchObject(expected);
});

test('a price that a mistyped cost or tax has raised is back once that is corrected', () => {
  const [how, tax] = [settings(1, 1, 2), header({ pemopajak: '110' })];
  const bought = countUbahJumlah(line({ hrgbeli: '100', hrgjual1: '120' }));
  const mistyped = setLineField(bought, 'hrgbeli', 10_000, header(), how);
  expect(mistyped).toMatchObject({ hrgjual1: '10100' });
  const taxed = countHrgPpnMargin(setLineField(mistyped, 'hrgbeli', 100, header(), how), tax, how);
  expect(taxed).toMatchObject({ hrgjual1: '212.1' });
  expect(countHrgPpnMargin(taxed, header(), how)).toMatchObject({ hrgjual1: '120', hrgmargin1: '20' });
});

test('a line and its invoice come to the same whether amounts are numbers or texts', () => {
  expect(countUbahJumlah({ hrgbeli: '1000.125', jumlah: 3, diskon: '0' })).toMatchObject({ subtotal: '3000.375' });
  expect(countUbahJumlah({ hrgbeli: '1000.125', jumlah: 3, diskon: '0' }, fixed2)).toMatchObject({ subtotal: '3000.38', total: '3000.38' });
  const cart = [line({ total: 90 }), line({ total: '45.5' })];
  expect(countHeadPem(cart, header({ pemodiskon: '5', pemopajak: 11, pemobiaya: '25' }))).toEqual({
    pemototal: '135.50',
    pemodiskontext: '6.78',
    pemopajaktext: '14.16',
    pemograndtotal: '167.88',
  });
  expect(countHeadPem([], header({ pemobiaya: '25' })).pemograndtotal).toBe('25.00');
});

test.each<[Parameters<typeof setLineField>[1], number, Partial<PurchaseLine>]>([
  ['jumlah', 0, { jumlah: '1.00', total: '900' }],
  ['hrgbeli', 200, { subtotal: '600', nominaldiskon: '60', total: '540', hrgpp: '180' }],
  ['diskon', 150, { diskon: '100', nominaldiskon: '3000.00', total: '0.00' }],
  ['nominaldiskon', 9999, { diskon: '100.00', nominaldiskon: '3000' }],
  ['nominaldiskon', 750, { diskon: '25.00', total: '2250.00', hrgpp: '750' }],
])('a line whose %s is typed as %d', (field, typed, expected) => {
  const bought = countUbahJumlah(line({ hrgbeli: '1000', jumlah: '3', diskon: '10' }));
  expect(setLineField(bought, field, typed, header(), settings(0, 0))).toMatchObject(expected);
});

test('in another unit a line keeps its quantity, discount and batch', () => {
  const bought = line({ hrgbeli: '1000', jumlah: '3', diskon: '10', pemdonobatch: 'B1', soid: 1 });
  const box = { soid: 2, sodhasilkonversi: 10, hrgbeli: 120, jumlah: 1, diskon: 0, pemdonobatch: '' };
  expect(setUnit(bought, 2, box, header(), settings(0, 0))).toMatchObject({
    ...{ id: 2, soid: 2, sodhasilkonversi: 10, jumlah: '3', diskon: '10', pemdonobatch: 'B1' },
    ...{ subtotal: '360.00', nominaldiskon: '36.00', total: '324.00', hrgpp: '108' },
  });
});

test.each<[Parameters<typeof setHeaderField>[1], number, object]>([
  ['pemodiskon', 150, { pemodiskon: '100.00', pemodiskontext: '1000.00', pemopajaktext: '0.00', pemograndtotal: '50.00' }],
  ['pemodiskontext', 250, { pemodiskon: '25.00', pemopajaktext: '75.00', pemograndtotal: '875.00' }],
  ['pemopajak', 11, { pemopajaktext: '99.00', pemograndtotal: '1049.00' }],
  ['pemopajaktext', 45, { pemopajak: '5.00', pemograndtotal: '995.00' }],
  ['pemobiaya', 0, { pemopajaktext: '90.00', pemograndtotal: '990.00' }],
])('an invoice whose %s is typed as %d', (field, typed, expected) => {
  const invoice = header({
    pemototal: '1000',
    pemodiskon: '10',
    pemodiskontext: '100',
    pemopajak: '10',
    pemopajaktext: '90',
    pemobiaya: '50',
  });
  expect(setHeaderField(invoice, field, typed)).toMatchObject(expected);
  expect(setHeaderField(header(), field, 0).pemograndtotal).toBe('0.00');
});

test.each<[Parameters<typeof setSellPrice>[1], number, Settings, Partial<PurchaseLine>]>([
  ['hrgmargin', -5, settings(1, 1, 2), { hrgmargin1: '1', hrgjual1: '202' }],
  ['hrgmargin', -5, settings(1, 1, 1), { hrgmargin1: '-5', hrgjual1: '190' }],
  ['hrgmargin', 10, settings(1, 1, 1, '50'), { hrgmargin1: '10', hrgjual1: '250' }],
  ['hrgjual', 150, settings(1, 1, 2), { hrgmargin1: '1', hrgjual1: '202' }],
  ['hrgjual', 210, settings(1, 1, 1, 50), { hrgmargin1: '25', hrgjual1: '250' }],
  ['hrgjual', 300, settings(1, 0, 1, 50), { hrgmargin1: '200', hrgjual1: '300' }],
  ['hrgdiskon', 150, settings(1, 1), { hrgdiskon1: '100' }],
])('a verifier who types %s %d', (field, typed, how, expected) => {
  expect(setSellPrice(line({ hrgpp: '200', hrghnappn: '100' }), field, 1, typed, how)).toMatchObject(expected);
});

test('stored selling prices are rounded up once, their margins are those before it', () => {
  const stored = line({ hrgpp: '10000', hrghnappn: '0', hrgjual1: 12345, hrgmargin1: 5 });
  expect(roundPrices(stored, settings(1, 1, 1, 100))).toMatchObject({ hrgmargin1: '23.45', hrgjual1: '12400' });
  expect(roundPrices(stored, settings(1, 2, 1, 100))).toMatchObject({ hrgmargin1: 5, hrgjual1: '12400' });
  expect(roundPrices(stored, settings(1, 3, 1, 100))).toMatchObject({ hrgmargin1: 5, hrgjual1: '12400' });
  expect(roundPrices(stored, settings(1, 1, 1, 0))).toBe(stored);
  // two batches of one item have one price, and so has what came with them for nothing
  const [dearer, free] = [
    { ...stored, hrgpp: '12500', hrgjual1: 12625 },
    { ...stored, hrgpp: '0', hrgjual1: 14000 },
  ];
  const verified = toVerify([stored, dearer, free, { ...stored, sodid: 2 }], settings(1, 1, 2, 100));
  expect(verified.map(({ hrgjual1 }) => hrgjual1)).toEqual(['12700', '12700', '12700', '12400']);
});
