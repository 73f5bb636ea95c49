import { makeStore } from '#/core/store/store';

import { promotionInfo } from './promotionInfo';
import type { MemberPromotion } from './types';

const off = makeStore().getState().transaksipenjualanReducer.stgmembership;
const texts = (fields: Partial<MemberPromotion>) =>
  promotionInfo({ ...off, ...fields }).flatMap(({ heading, lines }) => [
    heading,
    ...lines.map((pieces) => pieces.map((piece) => (typeof piece === 'string' ? piece : piece.amount)).join('')),
  ]);

test('the cashier reads what each promotion asks and gives', () => {
  expect(texts({})).toEqual([]);
  const coupon = {
    stgmemberkuponstatus: '1',
    stgmemberkuponsyarat: '2',
    stgmemberkuponmin: '75000.00',
    stgmemberkupondiskon: '10.00',
    stgmemberkupontglakhir: '2027-05-31',
  };
  expect(
    texts({ ...coupon, stgmemberpoinstatus: '1', stgmemberpoinmin: '10000.00', stgmemberpoinjumlah: '5.00', stgmemberpoinjenis: '2' }),
  ).toEqual([
    'Dapatkan Kupon Diskon Khusus Member',
    '• Kupon Diskon 10%',
    '• Caranya cukup belanja senilai 75.000',
    '• Satu member hanya bisa mendapatkan kupon 1x saja.',
    '• Berlaku hingga 31 Mei 2027',
    'Dapatkan Bonus Poin Khusus Member',
    '• Bonus 5 Poin Member setiap belanja senilai 10.000',
    '• Tidak Berlaku Kelipatan.',
  ]);
  const discount = {
    stgmemberdiskonstatus: '1',
    stgmemberdiskon2: '10.00',
    stgmemberdiskontext2: '5000.00',
    stgmemberdiskonmin2: '50000.00',
  };
  expect(
    texts({ ...discount, stgmemberdiskonmasaaktif: '2', stgmemberdiskontglawal: '2027-01-01', stgmemberdiskontglakhir: '2027-01-31' }),
  ).toEqual([
    'Dapatkan Diskon Khusus Member',
    '• Diskon hingga 5.000 dengan minimum belanja 50.000',
    '• Periode Promo :01 Jan 2027 sampai 31 Jan 2027',
  ]);
});
