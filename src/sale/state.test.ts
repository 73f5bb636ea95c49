import { makeStore } from '#/core/store/store';

import {
  addPjToCartAct,
  penjualanReset,
  removePjToCartAct,
  resetDetailDokter,
  resetDetailPasien,
  setDetailObj,
  setState,
  updatePjToCartAct,
} from './state';
import type { CartLine } from './types';

const line = (obatid: string, flax: string, flaxR = flax, obatjenis = 'OBAT') =>
  ({ obatid, hrgid: obatid, sodid: 1, flax, flaxR, obatjenis }) as CartLine;

const plain = line('57', 'obat57');
const box = { ...line('57', 'obat58'), hrgid: '58', sodid: 2 };
const mixture = line('racikan1', 'racikan1', 'racikan1', 'RACIKAN');
const mixed = line('60', 'racikan1');
const prescription = line('resep1', 'resep1', 'resep1', 'RESEP');
const prescribed = line('61', 'resep1');
const mixtureInside = line('racikan2', 'racikan2', 'resep1', 'RACIKAN');
const mixedInside = line('62', 'racikan2', 'resep1');
const all = [plain, box, mixture, mixed, prescription, prescribed, mixtureInside, mixedInside];

function saleWith(cart: CartLine[]) {
  const store = makeStore();
  cart.forEach((item) => store.dispatch(addPjToCartAct({ item })));
  return { dispatch: store.dispatch, sale: () => store.getState().transaksipenjualanReducer };
}

test.each([
  ['a plain line leaves the same item in another unit', plain, [box, mixture, mixed, prescription, prescribed, mixtureInside, mixedInside]],
  ['a mixture takes its members along', mixture, [plain, box, prescription, prescribed, mixtureInside, mixedInside]],
  ['a prescription takes its lines and mixtures along', prescription, [plain, box, mixture, mixed]],
  ['a mixture inside a prescription leaves the prescription', mixtureInside, [plain, box, mixture, mixed, prescription, prescribed]],
])('removing %s', (_, removed, left) => {
  const { dispatch, sale } = saleWith(all);
  const before = sale().extraData;
  dispatch(removePjToCartAct(removed));
  expect(sale().cart).toEqual(left);
  expect(sale().extraData).not.toBe(before);
});

test('a change reaches one line; the others stay the same objects, so only its row is drawn again', () => {
  const { dispatch, sale } = saleWith([plain, mixture]);
  dispatch(updatePjToCartAct({ index: 1, item: { pjjumlah: '3.00' } }));
  expect(sale().cart[0]).toBe(plain);
  expect(sale().cart[1]).toEqual({ ...mixture, pjjumlah: '3.00' });

  const { cart, extraData } = sale();
  dispatch(updatePjToCartAct({ index: 5, item: { pjjumlah: '9.00' } }));
  expect(sale().cart).toEqual(cart);
  expect(sale().extraData).not.toBe(extraData);
});

test('a new sale keeps the till as it is and forgets the customer', () => {
  const { dispatch, sale } = saleWith([plain]);
  const kept = {
    gudang: { gudiddefault: 1, gudid: 2, gudnama: 'Depan', gudlist: [] },
    shift: { shfkode: 'S1', shfid: 3 },
    listCustom: [{ cst_id: 109 }],
    activeDiskon: true,
    open_id: 8,
  };
  const empty = sale().detail;
  dispatch(setState({ ...kept, sales: { user_id: 4, nama_lengkap: 'Siti', saleslist: [] } }));
  dispatch(setDetailObj({ pasid: 5, pastelp: '0812', jenisharga: 2, dokid: 6 }));
  dispatch(penjualanReset());
  expect(sale()).toMatchObject({ ...kept, cart: [], sales: { user_id: null, nama_lengkap: null, saleslist: [] } });
  expect(sale().detail).toEqual(empty);
});

test('customer and doctor are taken off one without the other', () => {
  const { dispatch, sale } = saleWith([]);
  dispatch(setDetailObj({ pasid: 5, pastelp: '0812', pasmember: true, jenisharga: 3, dokid: 6, labeldokter: 'dr. Ratna' }));
  dispatch(resetDetailPasien());
  expect(sale().detail).toMatchObject({ pasid: '', pasmember: false, jenisharga: 1, pastelp: '0812', dokid: 6 });
  dispatch(resetDetailDokter());
  expect(sale().detail).toMatchObject({ dokid: '', dokspesialis: '', labeldokter: 'dr. Ratna' });
});
