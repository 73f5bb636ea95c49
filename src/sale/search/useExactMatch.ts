import { useApolloClient } from '@apollo/client/react';
import { useStore } from 'react-redux';

import { useAppDispatch } from '#/core/store/hooks';
import type { RootState } from '#/core/store/store';
import { warnAndWait } from '#/core/ui/dialog/scanning';
import type { Alerts } from '#/core/ui/dialog/useAlerts';
import { isOutOfStock } from '#/sale/cart/lines';
import { pencarianObat } from '#/sale/documents';
import { fill, msg } from '#/sale/messages';
import { setState } from '#/sale/state';

import { exactMatch, firstPage, foundItems } from './paging';
import { searchInput } from './searchInput';
import { besideCart, useCodesInTurn } from './useCodesInTurn';
import type { SearchActions } from './useSearchActions';

type Search = {
  actions: SearchActions;
  warn: Alerts['warn'];
  /** What went into the cart is seen there, and no longer among the results. */
  embedded: boolean;
  awaitNext: (held: string) => void;
};

/** Puts the item that a text names to the letter into the cart by itself. */
export function useExactMatch({ actions, warn, embedded, awaitNext }: Search) {
  const dispatch = useAppDispatch();
  const store = useStore<RootState>();
  const client = useApolloClient();
  const isShown = (text: string) => store.getState().transaksipenjualanReducer.cari === text;
  return useCodesInTurn({
    ask: async (obatnama) => {
      const input = { ...(await dispatch(searchInput(client))), ...firstPage, obatnama };
      return (await client.query({ query: pencarianObat, variables: { input }, context: besideCart, fetchPolicy: 'no-cache' })).data;
    },
    isEmpty: (answer) => !foundItems(answer)?.length,
    take: async (answer, text) => {
      const item = exactMatch(answer, text);
      if (!item) return false;
      if (isOutOfStock(item)) await warnAndWait(warn, fill(msg.overStok, item));
      else {
        const added = actions.add(item);
        if (embedded && isShown(text)) dispatch(setState({ cari: '' }));
        await added;
      }
      return true;
    },
    isShown,
    awaitNext,
    warn,
  });
}
