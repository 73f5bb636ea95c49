import { contents, identity, recordFields } from '#/dental/record/fields';

const texts = (...names: string[]) => names.map((name) => `${name}: String`).join(' ');

/** The record's fields, and the saves with an argument for each. */
export default `
type DentalRecord { ${texts(...recordFields)} }
type DentalRecords { status: Int message: String data: [DentalRecord] }

extend type Query {
  qKlTraRekMedGigiPasienDetail(affid: String, reg: String, idpasien: String): DentalRecords
  qKlTraRekMedGigiPopulateDataHistory(affid: String, reg: String, pasid: String, kuntgl: String, limit: Int, offset: Int): DentalRecords
}

extend type Mutation {
  mKlTraRekMedGigiInsertPasien(${texts(...identity, ...contents.insertFull)}): DentalInsert
  mKlTraRekMedGigiUpdatePasienLite(${texts(...identity, 'rmid', 'rmdnogigi', 'modtid', ...contents.updateLite)}): ReplyStatus
  mKlTraRekMedGigiUpdatePasien(${texts(...identity, 'rmid', ...contents.updateFull)}): ReplyStatus
}
`;
