import { useApolloClient } from '@apollo/client/react';
import { memo, useCallback, useEffect, useRef, useState } from 'react';
import { useWindowDimensions } from 'react-native';

import { PagedList } from '#/core/lists/PagedList';
import { usePagedQuery } from '#/core/lists/usePagedQuery';
import { readSession } from '#/core/session/session';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { Empty } from '#/core/ui/Empty';
import { Loading } from '#/core/ui/Progress';
import { constrctInCart } from '#/sale/cart/keys';
import { marksFor } from '#/sale/cart/lines';
import { pencarianObat } from '#/sale/documents';
import type { CartLine } from '#/sale/types';

import { answered, firstPage, type FoundItem, foundItems, nextPage, type SearchAnswer } from './paging';
import { ResultRow } from './ResultRow';
import { type SearchInput, searchInput } from './searchInput';
import { besideCart } from './useCodesInTurn';
import type { SearchActions } from './useSearchActions';

type Props = {
  text: string;
  head: CartLine | null;
  /** Stands beside the cart, on a tablet. */
  embedded: boolean;
  actions: SearchActions;
  onClearSearch: () => void;
};

type Asked = { input: SearchInput; showStock: boolean };

/** What the search for one text finds, at the sale's warehouse and prices of that moment. */
export const ResultList = memo((props: Props) => {
  const dispatch = useAppDispatch();
  const client = useApolloClient();
  const [asked, setAsked] = useState<Asked | 'failed'>();
  useEffect(() => {
    const ask = async (): Promise<Asked> => {
      const [input, { gr_pjstok }] = await Promise.all([dispatch(searchInput(client)), readSession('gr_pjstok')]);
      return { input, showStock: gr_pjstok !== '2' };
    };
    ask().then(setAsked, () => setAsked('failed'));
  }, [dispatch, client]);

  if (!asked) return <Loading alignItems="center" justifyContent="center" size="large" />;
  if (asked === 'failed') return <Empty icon="exclamation-circle" title="Gagal menginisialisai domain!" />;
  return <ListSearchObat {...props} {...asked} />;
});
ResultList.displayName = 'ResultList';

const keyOf = ({ obatid, hrgid }: FoundItem) => `${obatid} ${hrgid}`;

const ListSearchObat = ({ text, input, showStock, head, embedded, actions, onClearSearch }: Props & Asked) => {
  const level = useAppSelector((state) => state.transaksipenjualanReducer.detail.jenisharga) || 1;
  const tax = useAppSelector((state) => state.transaksipenjualanReducer.stgApp.stgppn) || 0;
  const { width, height } = useWindowDimensions();
  const paged = usePagedQuery({
    query: pencarianObat,
    variables: { input: { ...input, ...firstPage, obatnama: text } },
    rows: foundItems,
    next: nextPage,
    keyOf: ({ obatid }) => obatid,
    context: besideCart,
  });

  // the stock is another one once a sale has been paid or given up
  const sale = useAppSelector((state) => state.transaksipenjualanReducer.date);
  const shownFor = useRef(sale);
  const { refresh } = paged;
  useEffect(() => {
    if (shownFor.current !== sale) refresh();
    shownFor.current = sale;
  }, [sale, refresh]);

  const half = embedded && width > height && paged.rows.length > 1;
  const draw = useCallback(
    (item: FoundItem) => (
      <ResultRow
        item={item}
        lineKey={constrctInCart({ ...item, ...marksFor(item, head) })}
        {...{ level, tax, showStock, half, actions, onClearSearch }}
      />
    ),
    [head, level, tax, showStock, half, actions, onClearSearch],
  );
  const message = paged.state === 'done' && !paged.rows.length ? emptyText(paged.answer) : undefined;
  return <PagedList wide paged={paged} renderItem={draw} keyOf={keyOf} message={message} numColumns={half ? 2 : 1} refreshControl />;
};

function emptyText(answer: SearchAnswer | undefined): string {
  if (!answer) return 'Gagal mengambil data. Silakan coba kembali';
  const found = answered(answer);
  return !found || String(found.status) === '0' ? 'Tidak ada Data' : 'Data tidak ditemukan';
}
