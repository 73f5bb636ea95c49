import { gql, type TypedDocumentNode } from '@apollo/client';

import type { Id } from '#/core/server/answer';
import { graphql } from '#/core/server/graphql';

import { contents, type DentalRecord, identity, recordFields } from './fields';

type Rows = { status: number | null; data: Partial<DentalRecord>[] | null } | null;

/** The record of a visit. One without a record has an empty `rmid`. */
export const qKlTraRekMedGigiPasienDetail: TypedDocumentNode<
  { qKlTraRekMedGigiPasienDetail: Rows },
  { affid: string; reg: string; idpasien: string }
> = gql(`
  query ($affid: String, $reg: String, $idpasien: String) {
    qKlTraRekMedGigiPasienDetail(affid: $affid, reg: $reg, idpasien: $idpasien) {
      status
      data { ${recordFields.join(' ')} }
    }
  }
`);

/** The records of a patient. */
export const qKlTraRekMedGigiPopulateDataHistory = graphql(`
  query ($affid: String, $reg: String, $pasid: String, $kuntgl: String, $limit: Int, $offset: Int) {
    qKlTraRekMedGigiPopulateDataHistory(affid: $affid, reg: $reg, pasid: $pasid, kuntgl: $kuntgl, limit: $limit, offset: $offset) {
      status
      data {
        rmid
        kunid
        kunnomer
        tgl
      }
    }
  }
`);

export type Saved = { status: number | null; message: string | null };

export type Save<A> = () => TypedDocumentNode<A, Record<string, string | null>>;

/** Every argument of a save is a text. There are so many that the record would open later if they were all read before a save needs them. */
function save<A>(field: string, names: string[], answer = 'status message'): Save<A> {
  const [taken, given] = [names.map((name) => `$${name}: String`), names.map((name) => `${name}: $${name}`)];
  return () => gql(`mutation (${taken.join(' ')}) { ${field}(${given.join(' ')}) { ${answer} } }`);
}

const inserted = 'mKlTraRekMedGigiInsertPasien';
type Inserted<More = object> = { [inserted]: (Saved & More) | null };

/** Begins the record of a visit. */
export const insertLite = save<Inserted<{ getinsertedid: Id | null }>>(inserted, identity, 'status message getinsertedid');
/** The same with all that was entered, but for the kind of chart and the drawings. */
export const insertFull = save<Inserted>(inserted, [...identity, ...contents.insertFull]);
/** One tooth. */
export const updateLite = save<{ mKlTraRekMedGigiUpdatePasienLite: Saved | null }>('mKlTraRekMedGigiUpdatePasienLite', [
  ...identity,
  'rmid',
  'rmdnogigi',
  'modtid',
  ...contents.updateLite,
]);
export const updateFull = save<{ mKlTraRekMedGigiUpdatePasien: Saved | null }>('mKlTraRekMedGigiUpdatePasien', [
  ...identity,
  'rmid',
  ...contents.updateFull,
]);
