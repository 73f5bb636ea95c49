import { line, mixture } from '#/sale/cart/fixtures';

import { editField, type Field, shownField } from './editField';

const box = { sodhasilkonversi: 10, hrgjual1: 1000, stok: 100 };

test.each<[Field, string, object | string]>([
  ['pjjumlah', '10', { pjjumlah: '10.00', pjtotal: 10000 }],
  ['pjjumlah', '1,5', { pjjumlah: '1.50', pjtotal: 1500 }],
  ['pjjumlah', '11', 'Stok tidak mencukupi (Paracetamol)!'],
  ['pjjumlah', '', 'Jumlah tidak boleh kurang dari 0!'],
  ['pjdiskon', '100', { pjdiskontext: '2000', pjtotal: 0 }],
  ['pjdiskon', '100.01', 'Persentase diskon tidak boleh lebih dari 100%!'],
  ['pjdiskontext', '500', { pjdiskon: '25.00', pjtotal: 1500 }],
  ['pjdiskontext', '-1', 'Persentase diskon tidak boleh kurang dari 0%!'],
  ['tuslah', '5.000', { tuslah: 5000, pjtotal: 7000 }],
  ['pjdiskon', '12.125', { pjdiskon: '12.13' }],
  ['embalaser', '-500', { embalaser: 0, pjtotal: 2000 }],
])('%s typed as "%s"', (field, text, expected) => {
  const opened = line(box, 2);
  const edit = editField({ cart: [opened], opened, line: opened }, field, text);
  expect(edit).toMatchObject(typeof expected === 'string' ? { kind: 'refuse', message: expected } : { kind: 'update', line: expected });
});

test('a quantity is checked against what the line takes in the cart, not in the copy', () => {
  const opened = line(box, 2);
  const copy = { ...opened, pjjumlah: '10.00' };
  expect(editField({ cart: [opened], opened, line: copy }, 'pjjumlah', '11')).toMatchObject({ kind: 'refuse' });
  const head = mixture([], { pjjumlah: '3.00' });
  const part = line({ stok: 10 }, 3, { head });
  expect(editField({ cart: [head, part], opened: part, line: part }, 'pjjumlah', '4')).toMatchObject({ kind: 'refuse' });
  expect([shownField({ opened, line: opened }, 'pjjumlah'), shownField({ opened, line: copy }, 'pjjumlah')]).toEqual(['2.00', '10']);
});
