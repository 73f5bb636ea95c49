import { graphql } from '#/core/server/graphql';

export const qLoadStatus = graphql(`
  query ($appid: String, $limit: Int, $offset: Int, $statusuid: String) {
    loadStatus2(appid: $appid, limit: $limit, offset: $offset, statusuid: $statusuid) {
      status
      data {
        statusid
        appid
        tglstatus
        status
        obatnama
        obatkode
        statusgambar
      }
    }
  }
`);

export const mDeleteStatus = graphql(`
  mutation ($statusid: Int) {
    deleteStatus(statusid: $statusid) {
      status
      message
    }
  }
`);

export const mInsertStatus = graphql(`
  mutation ($appid: String, $obatid: Int, $tglstatus: String, $status: String, $banyak: Int, $statusuid: String, $statusgambar: String) {
    insertStatus2(
      appid: $appid
      obatid: $obatid
      tglstatus: $tglstatus
      status: $status
      banyak: $banyak
      statusuid: $statusuid
      statusgambar: $statusgambar
    ) {
      status
      message
    }
  }
`);

export const mUpdateStatus = graphql(`
  mutation ($statusid: Int, $obatid: Int, $status: String, $statusgambar: String) {
    updateStatus(statusid: $statusid, obatid: $obatid, status: $status, statusgambar: $statusgambar) {
      status
      message
    }
  }
`);

export const qMasterobat = graphql(`
  query ($inputMasobat: reqMasobat) {
    MasterobatV2(inputMasobat: $inputMasobat) {
      status
      obat {
        obatid
        obatnama
        obatkode
      }
    }
  }
`);
