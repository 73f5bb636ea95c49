import { append, removeAt, replaceAt, set, setField, setIn, slice } from '#/core/store/slice';
import { types } from '#/core/store/types';

/** A line of the purchase; purchasing owns the rest of its fields. */
export type PurchaseLine = Record<string, unknown>;

const emptyHeader = {
  akid: '',
  akid_kas: '',
  barcode: '',
  gudid: '1',
  gudnama: '',
  pemobiaya: 0 as string | number,
  pemodeadline: '',
  pemodiskon: '0',
  pemodiskontext: '0',
  pemofaktur: '',
  pemograndtotal: '0',
  pemoid: '',
  pemojenis: 'TUNAI',
  pemopajak: '0',
  pemopajaktext: '0',
  pemosp: '',
  pemobap: '',
  pemototal: '0',
  pemotanggal: '',
  pemotanggalterima: '',
  poid: '',
  pono: '',
  potanggal: '',
  retotanggal: '',
  sumid: '',
  sumthn: '',
  sumnama: '',
  supid: '',
  supnama: '',
  uid: '',
  pemostatus: '1',
  setting_group: { gr_sostok: 0 },
};

export type PurchaseHeader = typeof emptyHeader;

const initial = {
  pemHeader: emptyHeader,
  pemDetail: { setting_transaksi: { jual_atau_margin: 0, hpp_atau_hnaPpn: 0, margin_minus_atau_tidak: 0, stgpbfbulat: 0 } },
  cart: [] as PurchaseLine[],
  cariItem: '',
  statusKamera: false,
  updateDataCart: 0,
  ubahItem: null as PurchaseLine | null,
  pemLogBefore: false as unknown,
};

export type PurchaseState = typeof initial;

type Edit = { action: string; index: number; value?: unknown };

const editCart = (cart: PurchaseLine[], { action, index, value }: Edit): PurchaseLine[] => {
  if (action === 'ubah') return cart.map((line, at) => (at === index ? { ...line, jumlah: String(value) } : line));
  if (action === 'hapus') return removeAt(cart, index);
  return action === 'reset' ? [] : cart;
};

export const pembelianReducer = slice<PurchaseState>(() => initial, {
  [types.pemUbahPencarianType]: setField,
  [types.pemUbahPencarianPoType]: setIn('pemHeader'),
  [types.pemReplaceHeaderType]: (state, { value }: { value: Partial<PurchaseHeader> }) => ({
    ...state,
    pemHeader: { ...state.pemHeader, ...value },
  }),
  [types.pemTambahObatType]: append('cart'),
  [types.pemUbahJumlahType]: (state, edit: Edit) => ({ ...state, cart: editCart(state.cart, edit) }),
  [types.pemReplaceCartType]: (state, { index, value }: { index: number; value: PurchaseLine }) => ({
    ...state,
    cart: replaceAt(state.cart, index, value),
  }),
  [types.pemInsertPoType]: (state, { value }: { value: PurchaseLine[] }) => ({ ...state, cart: value }),
  [types.pemUpdateDataCartType]: set('updateDataCart'),
  [types.pemSetUbahItemType]: (state, { value }: { value: PurchaseLine | null }) => ({ ...state, ubahItem: value }),
  [types.pemResetDataType]: ({ pemDetail, pemLogBefore }) => ({ ...initial, pemDetail, pemLogBefore }),
});
