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
          // what the cashier has chosen stays, as far as both buy on the same terms: three tablets don't become three strips
          const sameUnits = detail.jenissatuan === former.jenissatuan;
          if (sameUnits && detail.jenisharga === former.jenisharga) return [];
          const priceIn: PriceIn = (item) => getHargaSatuan({ client, ...item, gudid: gudang.gudid, listCustom });
          const repriced = await repriceCart(cart, detail, priceIn, sameUnits);
          const now = saleOf(getState);
          if (now.detail.pasid !== detail.pasid) return [];
          if (!repriced) {
            const { dokid, doknama, dokspesialis, inputdokter, labeldokter, pjresep } = now.detail;
            dispatch(setState({ detail: { ...former, dokid, doknama, dokspesialis, inputdokter, labeldokter, pjresep } }));
            return [`Harga untuk ${detail.pasnama || 'penjualan umum'} belum bisa diambil. Pelanggan dan harga tetap seperti semula.`];
          }
          // a line that was being typed may have changed meanwhile
          if (now.cart !== cart) continue;
          dispatch(setState({ cart: repriced.cart }));
          return repriced.messages;
        }
      }),
    );
    running = run.catch(() => undefined);
    return run;
  };
