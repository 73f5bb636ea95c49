import { useApolloClient } from '@apollo/client/react';
import { useMemo } from 'react';
import { useStore } from 'react-redux';

import type { Navigation } from '#/core/navigation/types';
import { useAppDispatch } from '#/core/store/hooks';
import type { RootState } from '#/core/store/store';
import { warnAndWait } from '#/core/ui/dialog/scanning';
import type { Alerts } from '#/core/ui/dialog/useAlerts';
import { finishTyping } from '#/core/ui/form/typing';
import { snackWarning } from '#/core/ui/toast';
import { addToSale } from '#/sale/cart/addToSale';
import { stepQuantity, typeQuantity } from '#/sale/cart/cart';
import { editLine } from '#/sale/cart/editCart';
import { constrctInCart } from '#/sale/cart/keys';
import { cartSettled, lookupWanted } from '#/sale/cart/loading';
import { lineOf } from '#/sale/cart/rows';
import type { CartLine, PricedItem } from '#/sale/types';

/** What the cashier can do with a found item. The functions stay the same, so that no row is drawn anew for them. */
export function useSearchActions(warn: Alerts['warn'], navigation: Navigation, head: CartLine | null) {
  const dispatch = useAppDispatch();
  const store = useStore<RootState>();
  const client = useApolloClient();
  return useMemo(() => {
    /** Gives the item's new line, when it got one. A refusal has been read by then. */
    const add = async (item: PricedItem, wanted = lookupWanted()): Promise<CartLine | undefined> => {
      const outcome = await dispatch(addToSale({ client, item, head, wanted }));
      if (outcome.kind === 'refused') await warnAndWait(warn, outcome.message);
      if (outcome.kind === 'failed') snackWarning(outcome.message);
      return outcome.kind === 'added' ? outcome.line : undefined;
    };
    /** A tap while the cart is being changed waits for its turn. */
    const onPlusItem = async (item: PricedItem) => {
      const wanted = lookupWanted();
      await cartSettled();
      return add(item, wanted);
    };
    const edit = (item: CartLine) => navigation.navigate('menuDetailObat', { item });
    return {
      add,
      onPlusItem,
      onMinusItem: (line: CartLine) => void dispatch(editLine(line, (cart, now) => stepQuantity(cart, now, -1))),
      onEndEditingItem: (line: CartLine, text: string) => {
        const result = dispatch(editLine(line, (cart, now) => typeQuantity(cart, now, text, { inSearch: true })));
        if (result.kind === 'refuse') warn(result.message);
        return result.kind !== 'refuse';
      },
      openDetail: async (item: PricedItem, line: CartLine | undefined) => {
        if (!finishTyping()) return;
        const shown = line ? lineOf(store.getState(), constrctInCart(line)) : await onPlusItem(item);
        if (shown) edit(shown);
      },
      refuse: ({ obatkode }: PricedItem) => navigation.navigate('screenPenolakanPbat', { obatkode }),
    };
  }, [dispatch, store, client, warn, navigation, head]);
}

export type SearchActions = ReturnType<typeof useSearchActions>;
