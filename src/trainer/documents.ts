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

export const mOrderDitolak = graphql(`
  mutation UpdateOrderDitolak($ordno: String!) {
    updateOrderDitolak(ordno: $ordno) {
      status
      message
    }
  }
`);

export const qLapOrder = graphql(`
  query LapOrderTrainer($uid: Int, $ordstatus: Int, $offset: Int, $limit: Int, $tanggalawal: String, $tanggalakhir: String) {
    lapOrderTrainer(
      uid: $uid
      ordstatus: $ordstatus
      offset: $offset
      limit: $limit
      tanggalawal: $tanggalawal
      tanggalakhir: $tanggalakhir
    ) {
      status
      message
      total
      data {
        ordid
        ordno
        ordnama_tujuan
        ordtanggal
        ordstatus
        total_biaya
      }
    }
  }
`);

export const qOrderDetail = graphql(`
  query LapOrderDetailTrainer($ordno: String!) {
    lapOrderDetailTrainer(ordno: $ordno) {
      status
      message
      data {
        ordid
        ordnama_tujuan
        ordnama_asal
        ordstatus
        ordtanggal_terima
        ordtanggal_selesai
        ordjarak
        ordjenis
        ordketerangan
        ordalasan
        ordlat_asal
        ordlong_asal
        ordalamat_asal
        ordlat_tujuan
        ordlong_tujuan
        ufoto
        uid_asal
        uid_tujuan
        uponsel
        utglreg
        ukontak
        ordmetodebayar
        ordtanggal
        ordidextend
        ordqrstring
        ordtransport
        total_biaya
        total_biaya_extend
      }
    }
  }
`);

export const qStatusOrder = graphql(`
  query GetStatusOrderTrainer($no: String) {
    getStatusOrderTrainer(no: $no) {
      status
      message
      data {
        tanggal
        status
      }
    }
  }
`);

export const mRequestPembatalan = graphql(`
  mutation TraRequestPembatalan($uid_tujuan: Int, $ordno: String, $user_id: Int, $ordalasan: String) {
    traRequestPembatalan(uid_tujuan: $uid_tujuan, ordno: $ordno, user_id: $user_id, ordalasan: $ordalasan) {
      status
      message
    }
  }
`);

export const mApproveSelesai = graphql(`
  mutation TraApproveSelesai($uid_tujuan: Int, $ordno: String, $user_id: Int, $ordalasan: String) {
    traApproveSelesai(uid_tujuan: $uid_tujuan, ordno: $ordno, user_id: $user_id, ordalasan: $ordalasan) {
      status
      message
    }
  }
`);

export const mExtendOrder = graphql(`
  mutation ExtendOrder($user_id: Int, $ordid: Int, $durasi: String) {
    extendOrder(user_id: $user_id, ordid: $ordid, durasi: $durasi) {
      status
      message
      error
      ordid
      ordno
      ordnama_asal
      ordnama_tujuan
      idponsel
    }
  }
`);

export const mAccBatal = graphql(`
  mutation UpdateOrderAccBatal($ordno: String!) {
    updateOrderAccBatal(ordno: $ordno) {
      status
      message
    }
  }
`);

export const mRejectBatal = graphql(`
  mutation UpdateOrderRejectBatal($ordno: String!) {
    updateOrderRejectBatal(ordno: $ordno) {
      status
      message
    }
  }
`);

export const qMinPembayaran = graphql(`
  query EWalletMinPembayaran {
    eWalletMinPembayaran {
      gopay
      dana
      ovo
      linkaja
      qris
    }
  }
`);

export const mVerifPassword = graphql(`
  mutation VerifPassword($uid: Int, $password: String) {
    verifPassword(uid: $uid, password: $password) {
      status
      message
      errorMessage
    }
  }
`);

export const mOrddompi = graphql(`
  mutation UpdateOrddompi($ordno: String, $orddompi: Float) {
    updateOrddompi(ordno: $ordno, orddompi: $orddompi) {
      status
      message
      errorMessage
    }
  }
`);

export const mOrdtikro = graphql(`
  mutation UpdateOrdtikro($ordno: String, $ordtikro: Float) {
    updateOrdtikro(ordno: $ordno, ordtikro: $ordtikro) {
      status
      message
      errorMessage
    }
  }
`);

export const mCheckoutOVO = graphql(`
  mutation CheckoutOVO($ordno: String, $total: Float, $notelp: String) {
    checkoutOVO(ordno: $ordno, total: $total, notelp: $notelp) {
      status
      message
      errorMessage
    }
  }
`);

export const mCheckoutDana = graphql(`
  mutation CheckoutDana($ordno: String, $total: Float, $uid_asal: Int, $uid_tujuan: Int, $utglreg: String) {
    checkoutDana(ordno: $ordno, total: $total, uid_asal: $uid_asal, uid_tujuan: $uid_tujuan, utglreg: $utglreg) {
      status
      message
      errorMessage
      checkout_url
    }
  }
`);

export const mCheckoutLinkAja = graphql(`
  mutation CheckoutLinkAja($ordno: String, $total: Float, $notelp: String, $uid_asal: Int, $uid_tujuan: Int, $utglreg: String) {
    checkoutLinkAja(ordno: $ordno, total: $total, notelp: $notelp, uid_asal: $uid_asal, uid_tujuan: $uid_tujuan, utglreg: $utglreg) {
      status
      message
      errorMessage
      checkout_url
    }
  }
`);

export const mCheckoutGopay = graphql(`
  mutation CheckoutGopay($ordno: String, $total: Float) {
    checkoutGopay(ordno: $ordno, total: $total) {
      status
      message
      errorMessage
      checkout_url
    }
  }
`);
