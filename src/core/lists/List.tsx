import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import type { ReactElement, ReactNode } from 'react';

import { PagedList } from '#/core/lists/PagedList';
import { usePagedQuery } from '#/core/lists/usePagedQuery';

type Envelope = { status?: unknown; data?: readonly unknown[] | null } | null | undefined;
type RowOf<A, N extends keyof A> = NonNullable<A[N]> extends { data?: readonly (infer R)[] | null } ? NonNullable<R> : never;

type Props<A, V, N extends keyof A> = {
  query: TypedDocumentNode<A, V>;
  /** The answer's root field, which holds `status` and the rows as `data`. */
  name: N;
  /** Without the paging: the list asks for pages of `limit` rows by itself. */
  variables: Omit<V, 'limit' | 'offset'>;
  limit?: number;
  renderItem?: (row: RowOf<A, N>, index: number) => ReactElement | null;
  keyOf?: (row: RowOf<A, N>) => string;
  /** Given all rows, draws them itself. Nothing is paged then. */
  getDataMentah?: (rows: RowOf<A, N>[]) => ReactNode;
  refreshControl?: boolean;
  /** Stands above the rows and scrolls with them. */
  head?: ReactElement;
};

const refused = (field: Envelope) => String(field?.status) === '0';

/** A list bound to one GraphQL query that answers with `status`, `message` and `data`. */
export function List<A, V extends OperationVariables, N extends keyof A>(props: Props<A, V, N>) {
  const { query, name, variables, limit = 15, renderItem = () => null, keyOf, getDataMentah, refreshControl, head } = props;
  const fieldOf = (answer: A | undefined) => answer?.[name] as Envelope;
  const paged = usePagedQuery({
    query,
    variables: { ...variables, limit, offset: 0 } as unknown as V,
    rows: (answer) => (refused(fieldOf(answer)) ? null : (fieldOf(answer)?.data as RowOf<A, N>[])),
  });
  const message = paged.state === 'done' ? emptyText(paged.answer, fieldOf(paged.answer)) : undefined;
  if (getDataMentah && paged.state === 'done' && !message) return getDataMentah(paged.rows);
  return <PagedList {...{ paged, renderItem, keyOf, message, refreshControl, head }} />;
}

function emptyText(answer: unknown, field: Envelope): string | undefined {
  if (!answer) return 'Gagal mengambil data. Silakan coba kembali';
  if (!field || refused(field)) return 'Tidak ada Data';
  return field.data ? undefined : 'Data tidak ditemukan';
}
