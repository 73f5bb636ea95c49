import { makeStore } from '#/core/store/store';
import { types } from '#/core/store/types';

import { fixed2 } from './arithmetic';
import { putLine } from './entryCart';
import { cartLine, fromOrder, lineRecord, type Order, type StoredLine } from './lines';
import { pembelianReducer, type PurchaseContext, type PurchaseLine } from './purchase';
import { enterHeaderField, setPurchase, takeOver } from './state';

const line = (pemdoexpired: string, jumlah: string, pemdonobatch = 'B1') =>
  ({ obatid: 1, sodid: '11', gudid: 'Gudang Utama', pemdonobatch, pemdoexpired, jumlah, total: '5' }) as PurchaseLine;

test('a line that is edited takes nothing away from another of the same batch', () => {
  const { dispatch, getState } = makeStore();
  dispatch(setPurchase('cart', [line('5 Mar 2029', '1'), line('5 Mar 2029', '2', 'B2')]));
  dispatch(putLine(line('05 Mar 2029', '3'), 1));
  dispatch(putLine(line('05 Mar 2029', '4')));
  const { cart, pemHeader } = getState().pembelianReducer;
  expect(cart.map(({ jumlah }) => jumlah)).toEqual(['1', '3', '4']);
  expect(pemHeader.pemototal).toBe('15.00');
});

test('the tax that was typed from the invoice stays until its lines come to something else', () => {
  const { dispatch, getState } = makeStore();
  const header = () => getState().pembelianReducer.pemHeader;
  const put = (total: string) => dispatch(putLine({ ...line('5 Mar 2029', '1'), total }, 0));
  dispatch(setPurchase('cart', [line('', '1')]));
  put('10000000');
  dispatch(enterHeaderField('pemopajaktext', 1_100_037));
  put('10000000');
  expect(header()).toMatchObject({ pemopajaktext: '1100037.00', pemograndtotal: '11100037.00' });
  put('20000000');
  expect(header()).toMatchObject({ pemopajaktext: '2200000.00', pemograndtotal: '22200000.00' });
});

test('a discount that was typed as an amount stays that amount, until its percentage is typed', () => {
  const { dispatch, getState } = makeStore();
  const header = () => getState().pembelianReducer.pemHeader;
  const put = (total: string) => dispatch(putLine({ ...line('5 Mar 2029', '1'), hrgbeli: total, total }, 0));
  dispatch(setPurchase('cart', [line('', '1')]));
  put('13000');
  dispatch(enterHeaderField('pemodiskontext', 1300));
  put('1000');
  expect(header()).toMatchObject({ pemodiskontext: '1000.00', pemograndtotal: '0.00' });
  put('6500');
  expect(header()).toMatchObject({ pemodiskontext: '1300.00', pemodiskon: '20.00', pemograndtotal: '5200.00' });
  expect(getState().pembelianReducer.cart).toMatchObject([{ hrgpp: '5200' }]);
  dispatch(enterHeaderField('pemodiskon', 10));
  put('13000');
  expect(header()).toMatchObject({ pemodiskontext: '1300.00', pemodiskon: '10.00' });
  // of one that was stored only an odd amount tells how it was typed
  dispatch(takeOver({ pemototal: '300000', pemodiskon: '3.33', pemodiskontext: '10000' }, [line('', '1')]));
  put('200000');
  expect(header()).toMatchObject({ pemodiskontext: '10000.00', pemodiskon: '5.00' });
});

test('an order fills the purchase; what it or the outlet leaves open stays as it is', () => {
  const { pemHeader, pemDetail } = pembelianReducer(undefined, { type: types.pemResetDataType });
  const prices = { hrgjual1: '150', hrgjual2: '0', hrgjual3: '0', hrgmargin1: '50', hrgmargin2: '0', hrgmargin3: '0' };
  const row = { obatid: 1, soid: 3, sonama: ' Strip ', podjumlah: 2, podkonversi: 10, poddiskon: 0, pemdonobatch: null, ...prices };
  const order = {
    data_po: { poid: 7, pono: 'PO7', supid: 2, pojenis: 'KONSINYASI' },
    detail_po: [
      { ...row, hrgbeli: '100', pemdoexpired: '2029-03-07' },
      { ...row, hrgbeli: null, pemdoexpired: 0 },
    ],
  } as unknown as Order;
  const context: PurchaseContext = {
    setting_transaksi: { ...pemDetail.setting_transaksi, jual_atau_margin: 2, hpp_atau_hnaPpn: 1 },
    data_supplier: [{ supid: '2', supnama: 'PT Dua' }],
    data_gudang: [{ gudid: '4', gudnama: 'Gudang Empat' }],
  };
  const { cart, header } = fromOrder(order, { ...pemHeader, gudid: 4, akid: 5, supid: 1, supnama: 'PT Satu' }, context, fixed2);
  expect(header).toMatchObject({ poid: 7, supid: 2, gudid: 4, akid: 5, pemojenis: 'KONSINYASI', pemograndtotal: '200.00' });
  expect(header).toMatchObject({ supnama: 'PT Dua', gudnama: 'Gudang Empat' });
  expect(cart).toMatchObject([
    { sonama: 'Strip', jumlah: 2, total: '200', hrgpp: '100.00', hrgjual1: '150.00', pemdoexpired: '7 Mar 2029', exp_bonus: '7 Mar 2029' },
    { total: '0', hrgjual1: '150.00', pemdoexpired: '', pemdonobatch: '', batch_bonus: '' },
  ]);
  expect(lineRecord(cart[1]!)).toMatchObject({ pemdoharga: '0', pemdohpp: '0.00', hna_ppn: '0.00', pemdoid: '' });
});

test('a stored line without a bonus has no day for it', () => {
  const stored = { pemdoexpired: '2029-03-07', pemdobonusexpired: null, pemdobonusnobatch: null, pemdonobatch: 'B1' };
  expect(cartLine(stored as StoredLine)).toMatchObject({ pemdoexpired: '7 Mar 2029', exp_bonus: '', batch_bonus: '' });
});
