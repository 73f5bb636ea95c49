import type { CartLine } from '#/sale/types';

import { line, mixture, prescription } from './fixtures';
import { getListObatLogV2, prepareCart } from './prepareCart';

const drug = (obatid: number, fields: Parameters<typeof line>[2] = {}) =>
  line({ obatid, hrgid: obatid, soid: obatid * 10, hrgjual1: 2000, obatnama: `Obat ${obatid}` }, 2, fields);

test('plain lines go as they are, in whole rupiah', () => {
  const { hrgpp: _, ...bare } = drug(1, { pjtotal: 1234.5, pjhargabeli: '', hrgjual3: null });
  const [saved] = prepareCart([bare as CartLine]);
  expect(saved).toEqual({ ...bare, pjtotal: 1235, pjhargabeli: 0, hrgjual1: 2000, hrgjual2: 900, hrgjual3: 0, hrgpp: null });
});

test('a mixture made in the app stands under its first component, one from a template under its own id', () => {
  const own = mixture([], { pjjumlah: '3' });
  const template = mixture([own], { obatid: 99 });
  const cart = [own, drug(5, { head: own, pjtotal: 2000.5 }), drug(6, { head: own }), template, drug(7, { head: template })];
  const [ownHead, component, , templateHead] = prepareCart(cart);
  expect(ownHead).toMatchObject({
    obatid: 5,
    soid: 50,
    hrgjual1: 2000,
    pjhasilkonversi: 1,
    obatkode: 'Racikan',
    obatjenis: null,
    pjjumlah: '3',
  });
  expect(component).toMatchObject({ pjtotal: 6002, hrgid: '5_racikan1' });
  expect(templateHead).toMatchObject({ obatid: 99, soid: null, hrgjual1: null, obatkode: 'Racikan', obatjenis: null });
});

test('a prescription stands under its first item, also when that lies in a mixture', () => {
  const head = prescription([]);
  const inside = mixture([], {}, head);
  const saved = { obatkode: 'Resep', obatjenis: null, pjjumlah: 0 };
  expect(prepareCart([head, drug(5, { head })])[0]).toMatchObject({ ...saved, obatid: 5, soid: 50 });
  expect(prepareCart([head, inside, drug(6, { head: inside })])[0]).toMatchObject({ ...saved, obatid: 6, soid: 60 });
});

test('heads with nothing under them never stop a sale', () => {
  const head = prescription([]);
  const cart = [drug(1), head, mixture([], {}, head)];
  expect(prepareCart(cart)).toHaveLength(1);
  expect(getListObatLogV2(cart)).toBe('Obat 1 - 2.00 STRIP - 2.000,00 - 0.00%');
});

test('the log names every line', () => {
  const head = prescription([]);
  const puyer = mixture([], { pjjumlah: '3' });
  expect(getListObatLogV2([head, drug(5, { head }), puyer, drug(6, { head: puyer, pjharga: 12499.5 })]).split(',<br>')).toEqual([
    'R1 - 0 STRIP - 0,00 - 0%',
    'Obat 5 - 2.00 STRIP - 2.000,00 - 0.00%',
    'Puyer - 0  - 0,00 - 0%',
    'Obat 6 - 6 STRIP - 12.500,00 - 0.00%',
  ]);
});
