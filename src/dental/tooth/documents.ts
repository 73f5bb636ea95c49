import { graphql } from '#/core/server/graphql';

/** The conditions that are stored for one tooth. */
export const qKlTraRekMedGigiPopulateDetailRekMed = graphql(`
  query ($affid: String, $reg: String, $rmid: String, $rmdnogigi: String) {
    qKlTraRekMedGigiPopulateDetailRekMed(affid: $affid, reg: $reg, rmid: $rmid, rmdnogigi: $rmdnogigi) {
      status
      data {
        modtid
        modtsingkatan
        modtarti
      }
    }
  }
`);

/** All that can be found on a tooth. */
export const qKlTraRekMedGigiOdontogramDropdown = graphql(`
  query ($affid: String, $reg: String, $cari: String) {
    qKlTraRekMedGigiOdontogramDropdown(affid: $affid, reg: $reg, cari: $cari) {
      status
      data {
        id
        modtsingkatan
        modtkategori
        modtarti
      }
    }
  }
`);
