import type { ResultOf } from '#/core/server/graphql';

import type { qListDokter, qListPasien } from './documents';

type RowOf<T> = NonNullable<NonNullable<T>[keyof T & number]>;
export type CustomerRow = RowOf<ResultOf<typeof qListPasien>['TransaksiPasienList']>;
export type DoctorRow = RowOf<ResultOf<typeof qListDokter>['TransaksiDokterList']>;

export const isMember = ({ pasidgen, idravika }: Pick<CustomerRow, 'pasidgen' | 'idravika'>) =>
  Boolean(pasidgen) && Boolean(idravika) && String(pasidgen) === String(idravika);
