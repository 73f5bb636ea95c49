import { graphql } from '#/core/server/graphql';

export const qDompetRiwayat = graphql(`
  query DompetRiwayat($uid: Int, $limit: Int, $offset: Int, $jenis: Int, $cari: String, $tglsampai: String, $tgldari: String) {
    dompetRiwayat(uid: $uid, limit: $limit, offset: $offset, jenis: $jenis, cari: $cari, tglsampai: $tglsampai, tgldari: $tgldari) {
      status
      message
      data {
        djdebit
        djkredit
        jrltanggal
        jrlno
        jrlketerangan
        saldo
        djjenis
      }
    }
  }
`);

export const qRiwayatTikro = graphql(`
  query RiwayatTikro($uid: Int, $limit: Int, $offset: Int, $jenis: Int, $cari: String, $tglsampai: String, $tgldari: String) {
    RiwayatTikro(uid: $uid, limit: $limit, offset: $offset, jenis: $jenis, cari: $cari, tglsampai: $tglsampai, tgldari: $tgldari) {
      status
      message
      data {
        debit
        kredit
        tanggal
        no
        keterangan
        saldo
        jenis
      }
    }
  }
`);
