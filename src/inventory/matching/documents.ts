import { graphql, type RowOf } from '#/core/server/graphql';

const itemFields = `
  katonama
  obatid
  obatjenis
  obatkode
  obatnama
  pabnama
  katoid
  obatstatus
  golonama
  obatidravika
`;

export const qMatchingIndex = graphql(`
  query ($input: reqMatchingItem!) {
    qMatchingIndex(inputTransaksi: $input) {
      status
      message
      type
      data {
        ${itemFields}
      }
    }
  }
`);

export const qMatchingStatistik = graphql(`
  query ($input: reqMatchingItem!) {
    qMatchingStatistik(inputTransaksi: $input) {
      status
      message
      data {
        jml
        total
        capt
      }
    }
  }
`);

export const qMatchingIndexRavikaV2 = graphql(`
  query ($input: reqMatchingItem!) {
    qMatchingIndexRavikaV2(inputTransaksi: $input) {
      status
      message
      data {
        percent
        obatkodebpom
        ${itemFields}
      }
    }
  }
`);

export const qIsConnectRavika = graphql(`
  query ($input: reqMatchingItem!) {
    qIsConnectRavika(inputTransaksi: $input) {
      status
      message
      data {
        obatid
        obatkode
        obatnama
      }
    }
  }
`);

export const qGetSatuan = graphql(`
  query ($inputTransaksi: reqGetSatuan!) {
    qGetSatuan(inputTransaksi: $inputTransaksi) {
      status
      data {
        sonama
      }
    }
  }
`);

export const qGetObatRavika = graphql(`
  query ($inputTransaksi: reqGetObatRavika!) {
    qGetObatRavika(inputTransaksi: $inputTransaksi) {
      status
      data {
        obatkode
        obatnama
        pabnama
        katonama
        golonama
      }
    }
  }
`);

export const mMatchingAjukanBaru = graphql(`
  mutation ($input: reqMatchingItem!) {
    mMatchingAjukanBaru(inputTransaksi: $input) {
      status
      message
    }
  }
`);

export const mMatchingAjukanBatal = graphql(`
  mutation ($input: reqMatchingItem!) {
    mMatchingAjukanBatal(inputTransaksi: $input) {
      status
      message
    }
  }
`);

export const mHubungkanObat = graphql(`
  mutation ($inputTransaksi: reqHubungkanObat!) {
    mHubungkanObat(inputTransaksi: $inputTransaksi) {
      status
    }
  }
`);

export const mPutusHubunganObat = graphql(`
  mutation ($inputTransaksi: reqPutusHubunganObat!) {
    mPutusHubunganObat(inputTransaksi: $inputTransaksi) {
      status
    }
  }
`);

/** One of the outlet's own items. `obatidravika` is the key of its catalogue item, or "pengajuan" while it is proposed as a new one. */
export type OwnItem = RowOf<typeof qMatchingIndex>;
/** A catalogue item that may be the same medicine; `percent` says how likely that is. */
export type Candidate = RowOf<typeof qMatchingIndexRavikaV2>;
