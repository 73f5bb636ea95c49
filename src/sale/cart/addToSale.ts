import type { ApolloClient } from '@apollo/client';

import { sessionCount } from '#/core/session/session';
import type { AppDispatch, RootState } from '#/core/store/store';
import { fill, msg } from '#/sale/messages';
import { getSatuanDataS3 } from '#/sale/settings';
import type { CartLine, PricedItem } from '#/sale/types';

import { addItem } from './cart';
import { addToCart, editCart } from './editCart';
import { lookupWanted, withLoadingPJ } from './loading';
import { customerSettled } from './repricing';

type AddOutcome =
  /** Counted up, or a line of its own. */
  | { kind: 'counted' }
  | { kind: 'added'; line: CartLine }
  /** The stock doesn't allow it. */
  | { kind: 'refused'; message: string }
  /** The item's units couldn't be had, or not in time. */
  | { kind: 'failed'; message: string };

type Found = {
  client: ApolloClient;
  item: PricedItem;
  head?: CartLine | null;
  /** From when it was asked for, if that was earlier. */
  wanted?: () => boolean;
};

/** One more of an item that a search or a code has found, in the sale or in a group's cart. */
export const addToSale =
  ({ client, item, head, wanted = lookupWanted() }: Found) =>
  async (dispatch: AppDispatch, getState: () => RootState): Promise<AddOutcome> => {
    const session = sessionCount();
    const failed: AddOutcome = { kind: 'failed', message: fill(msg.failAdd, item) };
    await customerSettled();
    if (head && !wanted()) return failed;
    const workOut = () => {
      const { cart, detail, stgApp } = getState().transaksipenjualanReducer;
      return { cart, added: addItem(cart, item, { level: detail.jenisharga || 1, settings: stgApp, head }) };
    };
    let { cart, added } = workOut();
    if (added.kind === 'new') {
      const units = item.obatid !== null && (await dispatch(withLoadingPJ(() => getSatuanDataS3({ client, obatid: item.obatid ?? '' }))));
      if (!units || session !== sessionCount() || (head && !wanted())) return failed;
      // the cart may have changed meanwhile
      ({ cart, added } = workOut());
      if (added.kind === 'new') {
        const lines = added.lines(units);
        dispatch(addToCart(lines));
        return { kind: 'added', line: lines[lines.length - 1]! };
      }
    }
    if (added.kind === 'refuse') return { kind: 'refused', message: added.message };
    dispatch(editCart(cart[added.index]!, added));
    return { kind: 'counted' };
  };
