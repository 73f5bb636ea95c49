import type { DefaultContext, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { useCallback, useEffect, useRef, useState } from 'react';

import { useSearched } from '#/core/hooks/useSearched';
import type { Numeric } from '#/core/server/answer';
import { waitFor } from '#/core/server/graphClient';

/** A page that came: what was asked, what was answered, and the rows the answer held. */
export type Page<A, V, R> = {
  variables: V;
  answer: A | undefined;
  rows: R[];
  /** Where the next one begins on the server: behind so many of its rows. */
  read: number;
};

type Pages<A, V, R> = {
  /** Asks for one page; `before` is the answer that a further one follows. Another function starts the list over. */
  ask: (variables: V, before?: A) => Promise<A | undefined>;
  /** Those of the first page; nothing is asked while there are none. When they change, the list starts over. */
  variables: V | undefined;
  /** Throws when the answer is none; `further` unless it is for the first page. */
  rows: (answer: A, further: boolean) => readonly (R | null)[] | null | undefined;
  /** What to ask for after the last page, with `shown` rows on the screen; null ends the list. `byOffset()` unless told. */
  next?: (last: Page<A, V, R>, shown: R[]) => V | null;
  /**
   * What makes a row itself: new ones push others on to the next page, which stay out there. A list with rows that are edited needs it: the
   * server may count them no more, and the next page begins so many rows earlier.
   */
  keyOf?: (row: R) => unknown;
  /**
   * Others take rows out of this list, and those behind them move up: each further page begins with the last row that is shown, or goes back
   * until it finds one. Needs `keyOf`.
   */
  shrinks?: boolean;
  /** The first page failed. */
  onFailed?: () => void;
  /** The first page has come. */
  onLoaded?: () => void;
  /** A further page failed: the rows stay, and `loadMore` asks for it again. */
  onMoreFailed?: () => void;
};

export type PagedQuery<A, V, R> = Omit<Pages<A, V, R>, 'ask'> & {
  query: TypedDocumentNode<A, V>;
  /**
   * What else is drawn of all rows: a total that has a query of its own. It is asked for with each first page, or one would be older than the
   * other. Its field stands in the answer behind those of the rows.
   */
  count?: TypedDocumentNode<unknown, V>;
  /** How long an answer may take, where that is more than usual. */
  timeout?: number;
  /** What else the client has to know of the request. */
  context?: DefaultContext;
};

/** The rows of an answer with `status` and `data`; one that the server left out is a failure, not an empty list. */
export function rowsIn<R>(field: { status?: unknown; data?: readonly R[] | null } | null | undefined): readonly R[] {
  if (!field) throw new Error('the answer is empty');
  return String(field.status) === '0' ? [] : (field.data ?? []);
}

export type Paged<A, R> = {
  /** Of the first page. While `refreshing`, the old rows stay. */
  state: 'loading' | 'failed' | 'done';
  refreshing: boolean;
  /** It couldn't be renewed: what is shown may have changed. */
  old: boolean;
  rows: R[];
  /** The latest answer: its totals count. */
  answer: A | undefined;
  ended: boolean;
  more: 'idle' | 'loading' | 'failed';
  /** Asks for the next page, unless one is on its way or the list has ended. */
  loadMore: () => void;
  /** Asks for the first page again. */
  refresh: () => void;
  /** The same, when nobody has asked for it: what is shown stays if it fails. */
  renew: () => void;
  /**
   * For rows that change by themselves, or by what the user does to them. A page that is on its way is asked for again, since
   * its place has changed.
   */
  change: (edit: (rows: R[]) => R[]) => void;
};

type Paging = { limit: Numeric; offset: Numeric };

/**
 * Pages by `limit` and `offset`, which lie among the variables or in their `input`; an offset that is a text stays one. A page
 * with fewer rows than asked for is the last. Further pages are as long as the first, or `further` rows.
 */
export const byOffset =
  (further?: number) =>
  <A, V, R>({ variables, rows, read }: Page<A, V, R>): V | null => {
    const nested = (variables as { input?: Paging }).input;
    const { limit, offset } = nested ?? (variables as Paging);
    if (rows.length < Number(limit)) return null;
    const page = { limit: further ?? limit, offset: typeof offset === 'string' ? String(read) : read };
    return { ...variables, ...(nested ? { input: { ...nested, ...page } } : page) };
  };

/** Further pages of five, until one has fewer. The first is longer, and not the last if it has only five. */
export const byFives = <A, V, R>({ variables, rows, read }: Page<A, V, R>): V | null => {
  const { input } = variables as { input: Paging };
  const ended = Number(input.limit) === 5 ? rows.length < 5 : rows.length % 5 > 0;
  return ended ? null : { ...variables, input: { ...input, limit: 5, offset: read } };
};

/** Those of a query about all rows. */
const unpaged = ({ input, ...variables }: OperationVariables): OperationVariables => {
  const { limit: _, offset: __, sorting: ___, ...all } = input as Record<string, unknown>;
  return { ...variables, input: all };
};

type State<A, V, R> = Pick<Paged<A, R>, 'state' | 'refreshing' | 'old' | 'rows' | 'answer' | 'more'> & {
  key: string | undefined;
  /** The last page that came. */
  last: Omit<Page<A, V, R>, 'read'> | undefined;
  read: number;
  /** Rows that the server may count no more. */
  edited: ReadonlySet<R>;
};

const blank = (key: string | undefined) => ({
  key,
  state: 'loading' as const,
  refreshing: false,
  old: false,
  rows: [],
  answer: undefined,
  more: 'idle' as const,
  last: undefined,
  read: 0,
  edited: new Set<never>(),
});

const following = <A, V, R>({ next = byOffset() }: Pick<Pages<A, V, R>, 'next'>, { last, rows, read }: State<A, V, R>) =>
  last && next({ ...last, read }, rows);

/** A list that is asked for page by page, always from the server. */
export function usePagedQuery<A, V extends OperationVariables, R>({
  query,
  count,
  timeout,
  context: given,
  ...options
}: PagedQuery<A, V, R>): Paged<A, R> {
  const client = useApolloClient();
  const ask = useCallback(
    async (variables: V, before?: A) => {
      const context = timeout ? waitFor(timeout) : given;
      // not 'network-only': that also keeps every page in the client's cache, where rows with one id become one
      const get = async (document: TypedDocumentNode<unknown, V>, asked: OperationVariables) =>
        (await client.query<unknown, OperationVariables>({ query: document, variables: asked, context, fetchPolicy: 'no-cache' })).data;
      if (!count) return (await get(query, variables)) as A | undefined;
      const [page, rest] = await Promise.all([get(query, variables), before ?? get(count, unpaged(variables))]);
      // twice: the rows come first, and are those of this page
      return page && rest ? ({ ...page, ...rest, ...page } as A) : undefined;
    },
    [client, query, count, timeout, given],
  );
  return usePages({ ...options, ask });
}

/** The same for any other server. An answer counts only while it is the one last asked for. */
export function usePages<A, V, R>(options: Pages<A, V, R>): Paged<A, R> {
  const { ask: askPage } = options;
  const key = JSON.stringify(options.variables) as string | undefined;
  const [drawn, draw] = useState<State<A, V, R>>(() => blank(key));
  // new variables: nothing of the old list is shown, not even for a moment
  const now: State<A, V, R> = drawn.key === key ? drawn : blank(key);

  const latest = useRef(options);
  useEffect(() => {
    latest.current = options;
  });
  /** The list as it is, also before it is drawn. */
  const list = useRef(drawn);
  const put = useCallback((change: Partial<State<A, V, R>>) => {
    list.current = { ...list.current, ...change };
    draw(list.current);
  }, []);
  const request = useRef(0);
  const asking = useRef(false);
  const askedAt = useRef(0);

  const ask = useCallback(
    async (further = false, renewing = false) => {
      const mine = (request.current += 1);
      asking.current = true;
      askedAt.current = performance.now();
      let change: Partial<State<A, V, R>> | undefined;
      /** A list that shrinks is read on so many rows earlier. */
      let back = further && latest.current.shrinks ? 1 : 0;
      while (!change) {
        const shown = list.current.rows;
        const read = further ? Math.max(0, list.current.read - back) : 0;
        const variables = further ? following(latest.current, { ...list.current, read }) : latest.current.variables;
        if (!variables) break;
        try {
          const answer = await askPage(variables, further ? list.current.answer : undefined);
          if (mine !== request.current) return;
          if (!answer) throw new Error('no answer');
          if (shown !== list.current.rows) continue;
          const { rows, keyOf } = latest.current;
          const found = rows(answer, further);
          const page = (found ?? []).filter((row): row is R => row !== null);
          const before = further ? shown : [];
          const known = new Set(keyOf && before.map(keyOf));
          const fresh = keyOf ? page.filter((row) => !known.has(keyOf(row))) : page;
          if (back && read && page.length === fresh.length) {
            back += Math.max(1, (page.length || list.current.last!.rows.length) - 1);
            continue;
          }
          change = { state: 'done', rows: [...before, ...fresh], last: { variables, answer, rows: page }, read: read + page.length };
          // a further page without a list only says that there is no more
          if (found || !further) change.answer = answer;
          if (!further) change.edited = new Set();
        } catch (error) {
          if (mine !== request.current) return;
          console.warn('a page of a list failed:', (error as Error).message);
          change = further ? { more: 'failed' } : renewing ? { old: true } : { state: 'failed' };
        }
      }
      asking.current = false;
      put({ refreshing: false, more: 'idle', ...change });
      if (change?.more === 'failed') latest.current.onMoreFailed?.();
      if (change?.state === 'failed') latest.current.onFailed?.();
      if (change?.state === 'done' && !further) latest.current.onLoaded?.();
    },
    [askPage, put],
  );

  useEffect(() => {
    if (list.current.key !== key || list.current.state !== 'loading') put(blank(key));
    if (latest.current.variables) void ask();
    return () => {
      request.current += 1;
    };
  }, [ask, put, key]);

  const loadMore = useCallback(() => {
    if (asking.current || !following(latest.current, list.current)) return;
    put({ more: 'loading' });
    void ask(true);
  }, [ask, put]);

  const refresh = useCallback(() => {
    if (!latest.current.variables) return;
    put(list.current.state === 'done' ? { refreshing: true, old: false, more: 'idle' } : blank(list.current.key));
    void ask();
  }, [ask, put]);

  const renew = useCallback(() => {
    if (list.current.state !== 'done') return refresh();
    put({ refreshing: true, old: false, more: 'idle' });
    void ask(false, true);
  }, [ask, put, refresh]);

  useSearched((at) => askedAt.current < at && !asking.current && renew());

  const change = useCallback(
    (edit: (rows: R[]) => R[]) => {
      const before = list.current;
      const known = new Set(before.rows);
      const rows = edit(before.rows);
      const edited = new Set([...before.edited, ...(latest.current.keyOf ? rows.filter((row) => !known.has(row)) : [])]);
      const counted = (all: R[]) => all.filter((row) => !edited.has(row)).length;
      put({ rows, edited, read: before.read + counted(rows) - counted(before.rows) });
    },
    [put],
  );

  const { state, refreshing, old, rows, answer, more } = now;
  const ended = state === 'done' && !following(options, now);
  return { state, refreshing, old, rows, answer, more, ended, loadMore, refresh, renew, change };
}
