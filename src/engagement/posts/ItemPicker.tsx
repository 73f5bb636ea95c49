import { MedicinePicker, type PickerWindow } from '#/core/chat/MedicinePicker';
import { type PagedQuery, rowsIn } from '#/core/lists/usePagedQuery';
import type { ResultOf, VariablesOf } from '#/core/server/graphql';

import { qMasterobat } from './documents';

type Answer = ResultOf<typeof qMasterobat>;
type Variables = VariablesOf<typeof qMasterobat>;
export type Item = NonNullable<NonNullable<NonNullable<Answer['MasterobatV2']>['obat']>[number]>;

const limit = 20;

type Props = Omit<PickerWindow, 'choose'> & {
  who: { appid: string; reg: string; kl_id: string };
  /** When the screen opened. */
  opened: string;
  choose: (item: Item) => void;
};

/** The outlet's items that a post can be about. */
export const ItemPicker = ({ who: { appid, reg, kl_id }, opened, choose, ...window }: Props) => {
  const search = (cari: string): PagedQuery<Answer, Variables, Item> => ({
    query: qMasterobat,
    variables: { inputMasobat: { appid, reg, kl_id, ...(cari && { cari }), limit, offset: 0, sorting: '', dummyR: opened } },
    rows: ({ MasterobatV2 }) => rowsIn(MasterobatV2 && { data: MasterobatV2.obat }),
    next: ({ variables: { inputMasobat }, rows }, shown) =>
      inputMasobat && rows.length === limit ? { inputMasobat: { ...inputMasobat, offset: shown.length } } : null,
  });
  return (
    <MedicinePicker
      {...window}
      placeholder="Cari Kode / Nama Obat"
      search={search}
      medicineOf={(row) => ({ code: row.obatkode ?? '', name: row.obatnama ?? '', price: '', record: row })}
      choose={({ record }) => choose(record as Item)}
    />
  );
};
