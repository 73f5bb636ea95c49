import { useApolloClient } from '@apollo/client/react';
import { useStore } from 'react-redux';

import { useAppDispatch } from '#/core/store/hooks';
import type { RootState } from '#/core/store/store';
import { snackWarning } from '#/core/ui/toast';
import type { Alerts } from '#/core/ui/useAlerts';
import { useIsOpen } from '#/core/ui/useIsOpen';
import { pencarianObat } from '#/sale/documents';
import { isOutOfStock } from '#/sale/lines';
import { withLoadingPJ } from '#/sale/loading';
import { fill, msg } from '#/sale/messages';
import { setState } from '#/sale/state';

import { exactMatch, firstPage, foundItems } from './paging';
import { searchInput } from './searchInput';
import type { SearchActions } from './useSearchActions';

/**
 * Puts the item that a text names to the letter into the cart by itself. It doesn't hang on the list of results: those go
 * as soon as the next code is typed, and no scanned item may be lost. The client asks the server once for both.
 */
export function useExactMatch(actions: SearchActions, warn: Alerts['warn'], awaitNext: (held: string) => void) {
  const dispatch = useAppDispatch();
  const store = useStore<RootState>();
  const client = useApolloClient();
  const isOpen = useIsOpen();

  return async (text: string) => {
    const ask = async () => {
      const input = { ...(await dispatch(searchInput(client))), ...firstPage, obatnama: text };
      return client.query({ query: pencarianObat, variables: { input }, fetchPolicy: 'no-cache' });
    };
    const answer = await dispatch(withLoadingPJ(ask)).catch(() => undefined);
    if (!isOpen()) return;
    // the list also tells what went wrong, until the next code takes its place
    if (!answer?.data) return snackWarning(fill(msg.failAdd, { obatnama: text }));
    if (!foundItems(answer.data)?.length) return snackWarning(`${text}: Tidak ada Data`);
    const item = exactMatch(answer.data, text);
    if (!item) return;
    if (isOutOfStock(item)) return warn(fill(msg.overStok, item));
    void actions.add(item);
    if (store.getState().transaksipenjualanReducer.cari !== text) return;
    dispatch(setState({ cari: '' }));
    awaitNext(text);
  };
}
