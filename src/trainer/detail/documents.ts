import { graphql } from '#/core/server/graphql';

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
