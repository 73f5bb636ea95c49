import { type DataOf, graphql, type RowOf } from '#/core/server/graphql';

export const MasterobatV2 = graphql(`
  query ($inputMasobat: reqMasobat) {
    MasterobatV2(inputMasobat: $inputMasobat) {
      status
      obat {
        obatid
        obatjenis
        obatfoto
        obatkode
        obatnama
        golonama
        katonama
      }
    }
  }
`);

export const MasterobatDetailV2 = graphql(`
  query ($inputMasobat: reqMasobat) {
    MasterobatDetailV2(inputMasobat: $inputMasobat) {
      status
      obat {
        obatkode
        obatnama
        pabnama
        golonama
        katonama
        obatjenis
        obatminstok
        obatdeskripsi
        obatindikasi
        obatkandungan
        obatdosis
        obatkemasan
        obatefeksamping
        obatid
        obatfoto
      }
    }
  }
`);

export const UpdateFotoObatV2 = graphql(`
  mutation ($inputMasobat: reqMasobat) {
    UpdateFotoObatV2(inputMasobat: $inputMasobat) {
      status
    }
  }
`);

export type Medicine = RowOf<typeof MasterobatV2, 'obat'>;
export type Details = DataOf<typeof MasterobatDetailV2, 'obat'>;
