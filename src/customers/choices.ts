import type { ResultOf } from '#/core/server/graphql';
import type { Detail, PriceLevel } from '#/sale/types';

import type { qListDokter, qListPasien } from './documents';

type RowOf<T> = NonNullable<NonNullable<T>[keyof T & number]>;
export type CustomerRow = RowOf<ResultOf<typeof qListPasien>['TransaksiPasienList']>;
export type DoctorRow = RowOf<ResultOf<typeof qListDokter>['TransaksiDokterList']>;

export const isMember = ({ pasidgen, idravika }: Pick<CustomerRow, 'pasidgen' | 'idravika'>) =>
  Boolean(pasidgen) && Boolean(idravika) && String(pasidgen) === String(idravika);

/** Price and unit level; who has none is on the first. */
const level = (text: string | null) => parseInt(text ?? '', 10) || 1;

/** What a customer brings into the sale. */
export const customerDetail = (row: CustomerRow): Partial<Detail> => ({
  pasid: row.pasid ?? '',
  pasnama: row.pasnama ?? '',
  jenisharga: level(row.pasjenisharga) as PriceLevel,
  jenissatuan: level(row.pasjenissatuan),
  pastelp: row.pastelp ?? '',
  inputpasien: row.label ?? '',
  pasmember: isMember(row),
  pasidravika: row.idravika ?? '',
  pasidgen: row.pasidgen ?? '',
  pasjumkupon: row.jumKupon ?? 0,
  passaldopoin: row.saldoPoin ?? 0,
});

export const doctorDetail = (row: DoctorRow): Partial<Detail> => ({
  dokid: row.dokid ?? '',
  doknama: row.doknama ?? '',
  dokspesialis: row.dokspesialis ?? '',
  labeldokter: row.label ?? '',
});
