import { graphql, type ResultOf } from '#/core/server/graphql';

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

type RowOf<F> = F extends { obat: (infer R)[] | null } ? NonNullable<R> : never;
export type Medicine = RowOf<ResultOf<typeof MasterobatV2>['MasterobatV2']>;
export type Details = NonNullable<NonNullable<ResultOf<typeof MasterobatDetailV2>['MasterobatDetailV2']>['obat']>;
