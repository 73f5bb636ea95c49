import { typeAmount, typeKey } from './invoiceFields';

test('keypad: what each key makes of the text', () => {
  const typed = (...keys: Parameters<typeof typeKey>[1][]) => keys.reduce(typeKey, '0');
  expect([typed('5', '0', '000'), typed('5', 'backspace'), typed('5', 'backspace', '7'), typed('9', 'clear')]).toEqual([
    '50000',
    '',
    '7',
    '0',
  ]);
  expect([typed('.', '5', '.', '2'), typed('000', '4', 'done'), typeKey('0.00', '5')]).toEqual(['0.52', '4', '5']);
});

test.each([
  ['pjdiskontext', '150000', 120000, { pjdiskontext: '120000', pjdiskon: '100.00' }],
  ['pjdiskontext', '15000', 120000, { pjdiskontext: '15000', pjdiskon: '12.50' }],
  ['pjdiskontext', '', 120000, { pjdiskontext: '', pjdiskon: '0.00' }],
  ['pjdiskontext', '5', 0, { pjdiskontext: '', pjdiskon: '' }],
  ['pjdiskontext', '20000', 12345.5, { pjdiskontext: '12345.5', pjdiskon: '100.00' }],
  ['pjdiskon', '25', 10001, { pjdiskon: '25', pjdiskontext: '2500.25' }],
  ['pjdiskon', '101', 1000, { pjdiskon: '100', pjdiskontext: '1000' }],
  ['pjdiskon', '', 1000, { pjdiskon: '', pjdiskontext: '0.00' }],
  ['pjdiskon', '.', 1000, { pjdiskon: '.' }],
  ['pjpajak', '120', 1000, { pjpajak: '100' }],
  ['pjdp', '1001', 1000, { pjdp: '1000' }],
  ['pjtunai', '500000', 1000, { pjtunai: '500000' }],
] as const)('typed into %s: %p of %p', (field, text, subtotal, expected) => {
  expect(typeAmount(field, text, { subtotal, total: subtotal })).toEqual(expected);
});
