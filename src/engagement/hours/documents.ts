import { graphql } from '#/core/server/graphql';

export const qJadwal = graphql(`
  query ($appid: String, $limit: Int, $offset: Int) {
    jadOprLoad(appid: $appid, limit: $limit, offset: $offset) {
      status
      data {
        joid
        johari
        jojamawal
        jojamakhir
        jo24jam
        jostatus
      }
    }
  }
`);

export const qToggleJadwal = graphql(`
  mutation ($joid: Int, $jostatus: Int) {
    jadOprToggle(joid: $joid, jostatus: $jostatus) {
      status
      message
    }
  }
`);

export const qHapusJadwal = graphql(`
  mutation ($joid: Int) {
    jadOprHapus(joid: $joid) {
      status
      message
    }
  }
`);

export const qTambahJadwal = graphql(`
  mutation ($datain: iJadwalOper) {
    jadOprTambah(datain: $datain) {
      status
      message
    }
  }
`);

export const qUbahJadwal = graphql(`
  mutation ($datain: iJadwalOper, $joid: Int) {
    jadOprUbah(datain: $datain, joid: $joid) {
      status
      message
    }
  }
`);
