import type { ApolloClient } from '@apollo/client';

import type { AppDispatch, RootState } from '#/core/store/store';
import { type SaleState, setState } from '#/sale/state';
import type { Detail } from '#/sale/types';

import { withLoadingPJ } from './loading';
import { getHargaSatuan } from './prices';
import { repriceCart } from './repriceCart';

type PriceIn = Parameters<typeof repriceCart>[2];

const saleOf = (getState: () => RootState) => getState().transaksipenjualanReducer;

type Sale = Pick<SaleState, 'cart' | 'date' | 'detail' | 'gudang' | 'sales'>;
let restored: Sale | undefined;

/** Puts a sale back as it was: its lines keep the units and prices that its customer was told. */
export function restoreSale(sale: Sale) {
  restored = sale;
  return setState(sale);
}

/** What the last change of customer has made of a cart. */
let last: (Pick<Sale, 'cart' | 'detail'> & { made: SaleState['cart'] }) | undefined;

let running: Promise<unknown> = Promise.resolve();
/** Resolves once it is certain whose prices hold. */
export const customerSettled = () => running;

/**
 * Brings the cart to the units and prices of the sale's customer; gives the messages of lines that didn't come along. When
 * they can't be asked for, `former` is the customer again. When the customer changes meanwhile, that change's own run decides.
 */
export const repriceForCustomer =
  (client: ApolloClient, former: Detail) =>
  (dispatch: AppDispatch, getState: () => RootState): Promise<string[]> => {
    const run = dispatch(
      withLoadingPJ(async () => {
        for (;;) {
          const { cart, detail, gudang, listCustom } = saleOf(getState);
          if (!cart.length || (cart === restored?.cart && detail.pasid === restored.detail.pasid)) return [];
          // after a wrong choice the cart is what it was before that
          const before = last?.made === cart ? last : { cart, detail: former };
          if (detail.jenissatuan === before.detail.jenissatuan && detail.jenisharga === before.detail.jenisharga) {
            dispatch(setState({ cart: before.cart }));
            return [];
          }
          const priceIn: PriceIn = (item) => getHargaSatuan({ client, ...item, gudid: gudang.gudid, listCustom });
          const repriced = await repriceCart(before.cart, detail, priceIn, before.detail);
          const now = saleOf(getState);
          if (now.detail.pasid !== detail.pasid) return [];
          if (!repriced) {
            const { dokid, doknama, dokspesialis, inputdokter, labeldokter, pjresep } = now.detail;
            dispatch(setState({ detail: { ...former, dokid, doknama, dokspesialis, inputdokter, labeldokter, pjresep } }));
            return [`Harga untuk ${detail.pasnama || 'penjualan umum'} belum bisa diambil. Pelanggan dan harga tetap seperti semula.`];
          }
          // a line that was being typed may have changed meanwhile
          if (now.cart !== cart) continue;
          last = { ...before, made: repriced.cart };
          dispatch(setState({ cart: repriced.cart }));
          return repriced.messages;
        }
      }),
    );
    running = run.catch(() => undefined);
    return run;
  };
