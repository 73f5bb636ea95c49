import { graphql } from '#/core/server/graphql';

export const qLibur = graphql(`
  query ($appid: String, $limit: Int, $offset: Int) {
    jadLibLoad(appid: $appid, limit: $limit, offset: $offset) {
      status
      data {
        jlid
        jltanggalawal
        jltanggalakhir
      }
    }
  }
`);

export const mTambahLibur = graphql(`
  mutation ($datain: iJadwalLibur) {
    jadLibTambah(datain: $datain) {
      status
      message
    }
  }
`);

export const mUbahLibur = graphql(`
  mutation ($datain: iJadwalLibur, $jlid: Int) {
    jadLibUbah(datain: $datain, jlid: $jlid) {
      status
      message
    }
  }
`);

export const mHapusLibur = graphql(`
  mutation ($jlid: Int) {
    jadLibHapus(jlid: $jlid) {
      status
      message
    }
  }
`);
