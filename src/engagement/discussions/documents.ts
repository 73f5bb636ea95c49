import { graphql } from '#/core/server/graphql';

export const qLoadListDiskusi = graphql(`
  query ($appid: String, $offset: Int, $limit: Int) {
    loadListDiskusi(appid: $appid, offset: $offset, limit: $limit) {
      status
      data {
        diskusiid
        diskusi
        tgldiskusi
        nama_lengkap
        logo
        jumlahchat
        flagdiskusi
        obatnama
      }
    }
  }
`);

export const qLoadDetailDiskusi = graphql(`
  query ($diskusiid: Int!, $pengirim: String!) {
    loadDetailDiskusi(diskusiid: $diskusiid, pengirim: $pengirim) {
      status
      message
      data {
        appid
        diskusi
        diskusiid
        tgldiskusi
        nama_lengkap
        logo
        obatnama
        obatfoto
      }
    }
  }
`);

export const qLoadChatDiskusi = graphql(`
  query ($diskusiid: Int!, $offset: Int!, $limit: Int) {
    loadChatDiskusi(diskusiid: $diskusiid, offset: $offset, limit: $limit) {
      status
      data {
        detailid
        diskusi
        tgldiskusi
        pengirim
        foto
        nama
      }
    }
  }
`);

export const mTambahDiskusi = graphql(`
  mutation ($diskusiid: Int!, $diskusi: String!, $tgldiskusi: String!, $pengirim: Int!) {
    actionTambahDiskusi(diskusiid: $diskusiid, diskusi: $diskusi, tgldiskusi: $tgldiskusi, pengirim: $pengirim) {
      status
      message
    }
  }
`);
