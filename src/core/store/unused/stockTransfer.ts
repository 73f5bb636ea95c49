import { append, removeAt, replaceAt, set, setField, slice } from '#/core/store/slice';
import { types } from '#/core/store/types';

type Line = Record<string, unknown>;

const initial = {
  mutasiHeader: { muttanggal: '', mutwaktu: '', mutno: '', mutket: '', mutjenis: 0, gudawal: 0, gudtujuan: 0 },
  cart: [] as Line[],
  cariObat: '',
  statusKamera: false,
};

type Edit = { action: string; index: number; value?: unknown };

const editCart = (cart: Line[], { action, index, value }: Edit) => {
  if (action === 'ubah') return cart.map((line, at) => (at === index ? { ...line, jumlah: value } : line));
  return action === 'hapus' ? removeAt(cart, index) : cart;
};

export const transaksiMutasi = slice<typeof initial>(() => initial, {
  [types.mutasiHeader]: set('mutasiHeader'),
  [types.mutUbahObjekType]: setField,
  [types.mutTambahObatType]: append('cart'),
  [types.mutUbahJumlahType]: (state, edit: Edit) => ({ ...state, cart: editCart(state.cart, edit) }),
  [types.updateCartMutasi]: (state, { index, item }: { index: number; item: Line }) => ({
    ...state,
    cart: replaceAt(state.cart, index, item),
  }),
  [types.deleteCartMutasi]: (state, { index }: { index: number }) => ({ ...state, cart: removeAt(state.cart, index) }),
  [types.mutClearCart]: (state) => ({ ...state, cart: [] }),
});
