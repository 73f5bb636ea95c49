import { incomingTotal, quantityText } from './incoming';

const order = { apistatus: 1, pjsoaid: 0, pjongkir: '9000', itemObat: [{ subtotal: 100, pjdhargabeli: 60, pjdjumlah: '2' }] };

test.each([
  ['the own shop, shipping included', {}, 9100],
  ['home care has no shipping', { isHomecare: true }, 100],
  ['another platform tells prices only', { pjsoaid: 5 }, 120],
  ['the platform that leaves the shipping to us pays it apart', { pjsoaid: '9' }, 120],
  ['an order whose items came in another form', { itemObat: '' as never }, NaN],
  ['an item without its price', { itemObat: [...order.itemObat, { pjdjumlah: 1 }] }, NaN],
])('%s', (_, change, total) => {
  expect(incomingTotal({ ...order, ...change })).toBe(total);
});

test.each([
  [2, 'Strip', '2 Strip'],
  [2.5, 'Strip', '2,50 Strip'],
  ['2.50', null, '2,50'],
  ['2.00', 'Jam', '2 Jam'],
  [null, 'Strip', '- Strip'],
  [1500, 'Tablet', '1.500 Tablet'],
])('%s %s is written %s', (pjdjumlah, satuan, text) => {
  expect(quantityText({ pjdjumlah, satuan })).toBe(text);
});
