import type { TypedDocumentNode } from '@apollo/client';
import { useCallback, useState } from 'react';

import { PagedList } from '#/core/lists/PagedList';
import { byOffset, usePagedQuery } from '#/core/lists/usePagedQuery';

import type { CustomerRow, DoctorRow } from './choices';
import { CustomerEntry, DoctorEntry } from './rows';

type Row = CustomerRow | DoctorRow;
export type ListVariables = { input: { affid: string; reg: string; cari: string; limit: number; offset: number } };

type Props<A> = {
  query: TypedDocumentNode<A, ListVariables>;
  /** The answer's root field, which holds the rows. */
  dataName: keyof A;
  variables: ListVariables['input'];
  /** Nothing is shown, and nothing lost. */
  hidden?: boolean;
  onSelected?: () => void;
};

/** The tenant's customers or doctors; one of them can be the sale's. */
export function ListPasienDokter<A>({ query, dataName, variables, hidden, onSelected }: Props<A>) {
  const [open, setOpen] = useState<number | null>(null);
  const paged = usePagedQuery<A, ListVariables, Row>({
    query,
    variables: { input: variables },
    rows: (answer) => answer[dataName] as Row[] | null,
    next: byOffset(5),
  });
  const toggle = useCallback(({ pasid }: CustomerRow) => setOpen((now) => (now === pasid ? null : pasid)), []);
  const renderItem = useCallback(
    (row: Row) =>
      'pasid' in row ? (
        <CustomerEntry row={row} open={open !== null && open === row.pasid} onPress={toggle} onSelected={onSelected} />
      ) : (
        <DoctorEntry row={row} onSelected={onSelected} />
      ),
    [open, toggle, onSelected],
  );
  if (hidden) return null;
  const message = !paged.answer?.[dataName] ? 'Tidak ada Data' : paged.rows.length ? undefined : 'Data tidak ditemukan';
  return (
    <PagedList
      paged={paged}
      renderItem={renderItem}
      refreshControl
      texts={{ end: 'Sudah tidak ada data' }}
      message={paged.state === 'done' ? message : undefined}
    />
  );
}
