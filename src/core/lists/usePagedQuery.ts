import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { useCallback, useEffect, useRef, useState } from 'react';

/** A page that came: what was asked, what was answered, and the rows the answer held. */
export type Page<A, V, R> = { variables: V; answer: A | undefined; rows: R[] };

export type PagedQuery<A, V, R> = {
  query: TypedDocumentNode<A, V>;
  /** Those of the first page; nothing is asked while there are none. When they change, the list starts over. */
  variables: V | undefined;
  rows: (answer: A) => readonly (R | null)[] | null | undefined;
  /** What to ask for after the last page, with `shown` rows on the screen; null ends the list. `byOffset()` unless told. */
  next?: (last: Page<A, V, R>, shown: R[]) => V | null;
  /** Puts a further page's rows to those on the screen: behind them, unless told. */
  merge?: (shown: R[], page: R[]) => R[];
  /** A further page failed: the rows stay, and `loadMore` asks for it again. */
  onMoreFailed?: () => void;
};

export type Paged<A, R> = {
  /** Of the first page. While `refreshing`, the old rows stay. */
  state: 'loading' | 'failed' | 'done';
  refreshing: boolean;
  rows: R[];
  /** The latest answer: its totals count. */
  answer: A | undefined;
  ended: boolean;
  more: 'idle' | 'loading' | 'failed';
  /** Asks for the next page, unless one is on its way or the list has ended. */
  loadMore: () => void;
  /** Asks for the first page again. */
  refresh: () => void;
};

type Paging = { limit: number; offset: number };

/**
 * Pages by `limit` and `offset`, which lie among the variables or in their `input`. A page with fewer rows than asked for
 * is the last. Further pages are as long as the first, or `further` rows.
 */
export const byOffset =
  (further?: number) =>
  <A, V, R>({ variables, rows }: Page<A, V, R>, shown: R[]): V | null => {
    const nested = (variables as { input?: Paging }).input;
    const { limit } = nested ?? (variables as Paging);
    if (rows.length < limit) return null;
    const page = { limit: further ?? limit, offset: shown.length };
    return { ...variables, ...(nested ? { input: { ...nested, ...page } } : page) };
  };

/** Further pages of five, for as long as the rows on the screen are a multiple of five: a first page of five is not the last. */
export const byFives = <A, V, R>({ variables, rows }: Page<A, V, R>, shown: R[]): V | null => {
  const { input } = variables as { input: Paging };
  const ended = input.limit === 5 ? rows.length < 5 : shown.length % 5 > 0;
  return ended ? null : { ...variables, input: { ...input, limit: 5, offset: shown.length } };
};

type State<A, V, R> = Omit<Paged<A, R>, 'ended' | 'loadMore' | 'refresh'> & { key: string | undefined; next: V | null };

const blank = (key: string | undefined) => ({
  key,
  state: 'loading' as const,
  refreshing: false,
  rows: [],
  answer: undefined,
  more: 'idle' as const,
  next: null,
});

/** A list that is asked for page by page, always from the server. An answer counts only while it is the one last asked for. */
export function usePagedQuery<A, V extends OperationVariables, R>(options: PagedQuery<A, V, R>): Paged<A, R> {
  const { query } = options;
  const client = useApolloClient();
  const key = JSON.stringify(options.variables) as string | undefined;
  const [held, setHeld] = useState<State<A, V, R>>(() => blank(key));
  // new variables: nothing of the old list is shown, not even for a moment
  const now: State<A, V, R> = held.key === key ? held : blank(key);

  const latest = useRef({ options, now });
  useEffect(() => {
    latest.current = { options, now };
  });
  const request = useRef(0);
  const asking = useRef(false);

  /** `shown`: the rows that a further page is added to. */
  const ask = useCallback(
    async (variables: V, shown?: R[]) => {
      const mine = (request.current += 1);
      asking.current = true;
      let change: Partial<State<A, V, R>>;
      try {
        // not 'network-only': that also keeps every page in the client's cache, where rows with one id become one
        const { data } = await client.query<A, OperationVariables>({ query, variables, fetchPolicy: 'no-cache' });
        if (!data && shown) throw new Error('no answer');
        const { rows, merge = (old, page) => [...old, ...page], next = byOffset() } = latest.current.options;
        const answer = data as A | undefined;
        const list = answer && rows(answer);
        const page = (list ?? []).filter((row): row is R => row !== null);
        const all = shown ? merge(shown, page) : page;
        change = { state: 'done', more: 'idle', rows: all, next: next({ variables, answer, rows: page }, all) };
        // a further page without a list only says that there is no more
        if (list || !shown) change.answer = answer;
      } catch (error) {
        console.warn('a page of a list failed:', (error as Error).message);
        change = shown ? { more: 'failed' } : { state: 'failed' };
      }
      if (mine !== request.current) return;
      asking.current = false;
      setHeld((old) => ({ ...old, refreshing: false, ...change }));
      if (change.more === 'failed') latest.current.options.onMoreFailed?.();
    },
    [client, query],
  );

  useEffect(() => {
    setHeld((old) => (old.key === key && old.state === 'loading' ? old : blank(key)));
    const { variables } = latest.current.options;
    if (variables) void ask(variables);
    return () => {
      request.current += 1;
    };
  }, [ask, key]);

  const loadMore = useCallback(() => {
    const { next, rows } = latest.current.now;
    if (asking.current || !next) return;
    setHeld((old) => ({ ...old, more: 'loading' }));
    void ask(next, rows);
  }, [ask]);

  const refresh = useCallback(() => {
    const { variables } = latest.current.options;
    if (!variables) return;
    setHeld((old) => (old.state === 'done' ? { ...old, refreshing: true, more: 'idle' } : blank(old.key)));
    void ask(variables);
  }, [ask]);

  const { state, refreshing, rows, answer, more, next } = now;
  return { state, refreshing, rows, answer, more, ended: state === 'done' && !next, loadMore, refresh };
}
