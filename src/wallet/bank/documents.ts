import { graphql } from '#/core/server/graphql';

export const qBankLoad = graphql(`
  query BankLoad($user_id: Int, $appid: String, $limit: Int, $offset: Int) {
    bankload(user_id: $user_id, appid: $appid, limit: $limit, offset: $offset) {
      status
      message
      data {
        bankid
        user_id
        bankkode
        banknama
        bankpemilik
        bankcabang
        banknorek
        bankstatus
        bankdefault
        akid
        aknama
      }
    }
    bankCount(user_id: $user_id, appid: $appid, limit: $limit, offset: $offset) {
      count
    }
  }
`);

export const qBankAllBank = graphql(`
  query BankAllBank($pencarian: String) {
    bankAllBank(pencarian: $pencarian) {
      status
      message
      data {
        code
        name
      }
    }
  }
`);

export const qLoadAkun = graphql(`
  query LoadAkun($appid: String, $cari: String) {
    loadAkun(appid: $appid, cari: $cari) {
      status
      message
      data {
        akid
        aknama
      }
      errorMessage
    }
  }
`);

export const mBankReqOtp = graphql(`
  mutation BankReqOtp($a: String, $user_id: Int, $bankid: Int, $bankkode: String, $banknorek: String, $validateBank: Boolean) {
    bankReqOtp(a: $a, user_id: $user_id, bankid: $bankid, bankkode: $bankkode, banknorek: $banknorek, validateBank: $validateBank) {
      status
      message
      errorMessage
    }
  }
`);

export const mBankCekTransaksi = graphql(`
  mutation BankCekTransaksi($banknorek: String) {
    bankCekTransaksi(banknorek: $banknorek) {
      status
      message
      errorMessage
      pernahTransaksi
    }
  }
`);

export const mBankInsert = graphql(`
  mutation BankInsert(
    $user_id: Int
    $bankkode: String
    $banknama: String
    $bankcabang: String
    $banknorek: String
    $akid: Int
    $kode: String
  ) {
    bankinsertV3(
      user_id: $user_id
      bankkode: $bankkode
      banknama: $banknama
      bankcabang: $bankcabang
      banknorek: $banknorek
      akid: $akid
      kode: $kode
    ) {
      status
      message
    }
  }
`);

export const mBankUpdate = graphql(`
  mutation BankUpdate(
    $user_id: Int
    $bankkode: String
    $banknama: String
    $bankcabang: String
    $banknorek: String
    $bankid: Int
    $akid: Int
    $kode: String
  ) {
    bankupdateV3(
      user_id: $user_id
      bankkode: $bankkode
      banknama: $banknama
      bankcabang: $bankcabang
      banknorek: $banknorek
      bankid: $bankid
      akid: $akid
      kode: $kode
    ) {
      status
      message
    }
  }
`);

export const mBankDelete = graphql(`
  mutation BankDelete($bankid: Int, $kode: String) {
    bankdelete(bankid: $bankid, kode: $kode) {
      status
      message
    }
  }
`);

export const mBankDefault = graphql(`
  mutation BankDefault($user_id: Int, $bankid: Int, $kode: String) {
    bankDefault(user_id: $user_id, bankid: $bankid, kode: $kode) {
      status
      message
      errorMessage
    }
  }
`);
