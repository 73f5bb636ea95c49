import { graphql } from '#/core/server/graphql';

export const qBiayaTraining = graphql(`
  query LoadBiayaTraining($uid: Int!, $biaya_jenis: Int!) {
    loadBiayaTraining(uid: $uid, biaya_jenis: $biaya_jenis) {
      status
      message
      data {
        idbiaya
        uid
        biaya_per_jam
        biaya_min
        biaya_diskon
        biaya_persentase_diskon
        biaya_persentase_jasa
        biaya_jasa
        biaya_jenis
      }
    }
  }
`);

export const mBiayaTransport = graphql(`
  mutation LoadBiayaTransport($a: String, $uid: String, $biaya_jenis: String) {
    loadBiayaTransport(a: $a, uid: $uid, biaya_jenis: $biaya_jenis) {
      status
      message
      biaya
    }
  }
`);

export const qCekJadwal = graphql(`
  query CekJadwalDriver($uid_tujuan: Int, $dari: String, $sampai: String) {
    cekJadwalDriver(uid_tujuan: $uid_tujuan, dari: $dari, sampai: $sampai) {
      status
      message
      adaJadwal
    }
  }
`);

export const qGetFaktur = graphql(`
  query GetFaktur {
    getFaktur {
      status
      message
      faktur
    }
  }
`);

export const qPartnerInfo = graphql(`
  query GetPartnerInfo($uid: Int) {
    getPartnerInfo(uid: $uid) {
      status
      message
      data {
        kontak
        alamat
      }
    }
  }
`);

export const mTambahOrder = graphql(`
  mutation TambahOrder(
    $ordalamat_asal: String!
    $ordlat_asal: Float!
    $ordlong_asal: Float!
    $ordalamat_tujuan: String!
    $ordlat_tujuan: Float!
    $ordlong_tujuan: Float!
    $ordjarak: Float!
    $ordharga: Float!
    $orddiskon: Float!
    $ordpersentase_diskon: Float!
    $ordjasa: Float!
    $ordpersentase_jasa: Float!
    $ordketerangan: String!
    $ordno: String!
    $ordjenis: Int!
    $user_id: Int!
    $userid_tujuan: Int!
    $ordtanggal_terima: String!
    $ordtanggal_selesai: String!
    $ordkontak_asal: String!
    $ordkontak_tujuan: String!
    $idponsel: String!
  ) {
    tambahOrder(
      ordalamat_asal: $ordalamat_asal
      ordlat_asal: $ordlat_asal
      ordlong_asal: $ordlong_asal
      ordalamat_tujuan: $ordalamat_tujuan
      ordlat_tujuan: $ordlat_tujuan
      ordlong_tujuan: $ordlong_tujuan
      ordjarak: $ordjarak
      ordharga: $ordharga
      orddiskon: $orddiskon
      ordpersentase_diskon: $ordpersentase_diskon
      ordjasa: $ordjasa
      ordpersentase_jasa: $ordpersentase_jasa
      ordketerangan: $ordketerangan
      ordno: $ordno
      ordjenis: $ordjenis
      user_id: $user_id
      userid_tujuan: $userid_tujuan
      ordtanggal_terima: $ordtanggal_terima
      ordtanggal_selesai: $ordtanggal_selesai
      ordkontak_asal: $ordkontak_asal
      ordkontak_tujuan: $ordkontak_tujuan
      idponsel: $idponsel
    ) {
      status
      message
      error
      ordid
      ordnama_asal
      ordnama_tujuan
      idponsel
    }
  }
`);
