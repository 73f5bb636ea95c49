import { shallowEqual } from 'react-redux';

import { useAppSelector } from '#/core/store/hooks';

/** Who sells from where to whom, for the head of the till. */
export const useSaleHead = () =>
  useAppSelector(({ transaksipenjualanReducer: { shift, gudang, sales, cart, detail } }) => {
    const { shfkode } = shift;
    return { shfkode: shfkode || '-', gudnama: gudang.gudnama || '-', sales: sales.nama_lengkap, selling: cart.length > 0, detail };
  }, shallowEqual);
