import { useApolloClient } from '@apollo/client/react';
import { useRef } from 'react';
import { useStore } from 'react-redux';

import { useAppDispatch } from '#/core/store/hooks';
import type { RootState } from '#/core/store/store';
import { betweenCodes, told } from '#/core/ui/scanning';
import { snackWarning } from '#/core/ui/toast';
import type { Alerts } from '#/core/ui/useAlerts';
import { useIsOpen } from '#/core/ui/useIsOpen';
import { pencarianObat } from '#/sale/documents';
import { isOutOfStock } from '#/sale/lines';
import { withLoadingPJ } from '#/sale/loading';
import { fill, msg } from '#/sale/messages';
import { setState } from '#/sale/state';

import { exactMatch, firstPage, foundItems, type SearchAnswer } from './paging';
import { searchInput } from './searchInput';
import type { SearchActions } from './useSearchActions';

const isBarcode = (text: string) => /^\d{8,}$/.test(text);

/**
 * Puts the item that a text names to the letter into the cart by itself. It doesn't hang on the list of results: those go
 * as soon as the next code is typed, and no scanned item may be lost. The client asks the server once for both. Codes are
 * dealt with in their order, each once the message about the one before has been read.
 */
export function useExactMatch(actions: SearchActions, warn: Alerts['warn'], awaitNext: (held: string) => void) {
  const turn = useRef(Promise.resolve());
  const dispatch = useAppDispatch();
  const store = useStore<RootState>();
  const client = useApolloClient();
  const isOpen = useIsOpen();

  const shown = (text: string) => store.getState().transaksipenjualanReducer.cari === text;

  const deal = async (text: string, asked: Promise<{ data?: SearchAnswer } | undefined>) => {
    const data = (await asked)?.data;
    if (!isOpen()) return;
    if (!data || !foundItems(data)?.length) {
      const message = data ? `${text}: Tidak ada Data` : fill(msg.failAdd, { obatnama: text });
      // the list tells it as well, unless the next text is taking its place; who scans a code doesn't look there
      await betweenCodes();
      if (shown(text) && !isBarcode(text)) return snackWarning(message);
      await told(warn, message);
      return awaitNext(text);
    }
    const item = exactMatch(data, text);
    if (!item) return;
    if (isOutOfStock(item)) await told(warn, fill(msg.overStok, item));
    else {
      const added = actions.add(item);
      if (shown(text)) dispatch(setState({ cari: '' }));
      await added;
    }
    awaitNext(text);
  };

  return (text: string) => {
    const ask = async () => {
      const input = { ...(await dispatch(searchInput(client))), ...firstPage, obatnama: text };
      return client.query({ query: pencarianObat, variables: { input }, fetchPolicy: 'no-cache' });
    };
    const asked = dispatch(withLoadingPJ(ask)).catch(() => undefined);
    const dealt = turn.current.then(() => deal(text, asked));
    turn.current = dealt.catch((error: Error) => console.log('scanned code:', error.message));
  };
}
