import { graphql } from '#/core/server/graphql';

export const qLoadDetailChat = graphql(`
  query ($appid: String, $sender: Int, $userid: Int, $offset: Int, $limit: Int) {
    loadDetailChat(appid: $appid, sender: $sender, userid: $userid, offset: $offset, limit: $limit) {
      status
      data {
        tgldetail
        chat
        flagchat
        sender
        apoteker
        obatid {
          obatid
          appid
          obatnama
          obatfoto
          hrgjual1_1
          obatpasrohrg
        }
      }
    }
  }
`);

export const qLoadListChat = graphql(`
  query ($sender: Int, $id: String, $offset: Int, $limit: Int) {
    loadListChat(sender: $sender, id: $id, offset: $offset, limit: $limit) {
      status
      data {
        new
        userid
        appid
        chat
        tgldetail
        sender
        flagchat
        user {
          logo
          nama_lengkap
        }
      }
    }
  }
`);

export const mInsertChat = graphql(`
  mutation ($sender: Int, $chatid: Int, $appid: String, $userid: Int, $obatid: Int, $tgldetail: String, $chat: String, $apoteker: Int) {
    insertChat(
      sender: $sender
      chatid: $chatid
      appid: $appid
      userid: $userid
      obatid: $obatid
      tgldetail: $tgldetail
      chat: $chat
      apoteker: $apoteker
    ) {
      status
      message
      data {
        tglchat
        userid
        appid
        chat
        tgldetail
        sender
        flagchat
        apoteker
        obatid {
          obatid
          obatnama
          obatfoto
          obatpasrohrg
        }
        new
      }
    }
  }
`);

export const qLoadObat = graphql(`
  query ($appid: String, $cari: String, $limit: String, $offset: String, $pembelian_swamedikasi: Boolean) {
    loadObat(appid: $appid, cari: $cari, limit: $limit, offset: $offset, pembelian_swamedikasi: $pembelian_swamedikasi) {
      status
      message
      data {
        obatid
        obatnama
        obatfoto
        obatpasrohrg
        obatkode
      }
    }
  }
`);
