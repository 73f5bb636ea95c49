import type { TypedDocumentNode } from '@apollo/client';
import { type ReactElement, useCallback } from 'react';

import { PagedList } from '#/core/lists/PagedList';
import { byOffset, usePagedQuery } from '#/core/lists/usePagedQuery';

export type ListVariables = { input: { affid: string; reg: string; cari: string; limit: number; offset: number } };

type Props<A, Row> = {
  query: TypedDocumentNode<A, ListVariables>;
  /** The answer's root field, which holds the rows. */
  dataName: keyof A;
  variables: ListVariables['input'];
  /** Nothing is shown, and nothing lost. */
  hidden?: boolean;
  /** Gets the others, too: some look the same. */
  renderItem: (row: Row, rows: Row[]) => ReactElement;
};

/** The tenant's customers or doctors. */
export function ListPasienDokter<A, Row>({ query, dataName, variables, hidden, renderItem }: Props<A, Row>) {
  const paged = usePagedQuery<A, ListVariables, Row>({
    query,
    variables: { input: variables },
    rows: (answer) => answer[dataName] as Row[] | null,
    next: byOffset(5),
  });
  const { rows } = paged;
  const draw = useCallback((row: Row) => renderItem(row, rows), [renderItem, rows]);
  if (hidden) return null;
  const message = !paged.answer?.[dataName] ? 'Tidak ada Data' : rows.length ? undefined : 'Data tidak ditemukan';
  return (
    <PagedList
      paged={paged}
      renderItem={draw}
      refreshControl
      texts={{ end: 'Sudah tidak ada data' }}
      message={paged.state === 'done' ? message : undefined}
    />
  );
}
