import { graphql } from '#/core/server/graphql';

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
