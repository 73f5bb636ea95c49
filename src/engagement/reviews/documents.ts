import { graphql } from '#/core/server/graphql';

export const qLoadListUlasan = graphql(`
  query ($appid: String, $type: Int, $offset: Int, $limit: Int) {
    loadListUlasan(appid: $appid, type: $type, offset: $offset, limit: $limit) {
      status
      data {
        ulasanid
        komentar
        bintang
        tglulas
        nama_lengkap
        appid
        obatnama
        obatfoto
        balasan
        tglbalas
      }
    }
  }
`);

export const mTambahBalasan = graphql(`
  mutation ($ulasanid: Int, $tglbalas: String, $balasan: String) {
    actionTambahBalasan(ulasanid: $ulasanid, tglbalas: $tglbalas, balasan: $balasan) {
      status
      message
    }
  }
`);
