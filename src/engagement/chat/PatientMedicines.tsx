import { MedicinePicker, type PickerWindow } from '#/core/chat/MedicinePicker';
import { toCurrency } from '#/core/format/money';
import { type PagedQuery, rowsIn } from '#/core/lists/usePagedQuery';
import type { ResultOf, VariablesOf } from '#/core/server/graphql';

import { qLoadObat } from './documents';

type Answer = ResultOf<typeof qLoadObat>;
type Row = NonNullable<NonNullable<NonNullable<Answer['loadObat']>['data']>[number]>;

const searchIn =
  (appid: string) =>
  (cari: string): PagedQuery<Answer, VariablesOf<typeof qLoadObat>, Row> => ({
    query: qLoadObat,
    variables: { appid, cari, limit: '15', offset: '0', pembelian_swamedikasi: true },
    rows: ({ loadObat }) => rowsIn(loadObat),
  });

const medicineOf = (row: Row) => ({
  code: row.obatkode ?? '',
  name: row.obatnama ?? '',
  price: `Rp ${toCurrency(row.obatpasrohrg)}`,
  record: row,
});

/** The outlet's medicines that a patient can be offered. */
export const PatientMedicines = ({ appid, ...window }: PickerWindow & { appid: string }) => (
  <MedicinePicker {...window} placeholder="Cari Kode / Nama Obat" search={searchIn(appid)} medicineOf={medicineOf} />
);
