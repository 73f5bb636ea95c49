import { graphql } from '#/core/server/graphql';

export const qMngUser = graphql(`
  query MngUser($gr_id: Int, $appid: String, $cari: String, $limit: Int, $offset: Int, $reg: String) {
    mnguserLoad(gr_id: $gr_id, appid: $appid, cari: $cari, limit: $limit, offset: $offset, reg: $reg) {
      status
      message
      data {
        user_id
        gr_id
        username
        nama_lengkap
        email
        alamat
        logo
        status
        gr_nama
      }
    }
  }
`);

export const mMngUserSetStatus = graphql(`
  mutation MngUserSetStatus(
    $id: Int
    $action: String
    $uid: Int
    $appid: String
    $username: String
    $ipaddress: String
    $kl_id: Int
    $reg: String
    $listCustom: [dataCustom]
  ) {
    mnguserSetStatus(
      id: $id
      action: $action
      uid: $uid
      appid: $appid
      username: $username
      ipaddress: $ipaddress
      kl_id: $kl_id
      reg: $reg
      listCustom: $listCustom
    ) {
      status
      message
    }
  }
`);
