import { graphql } from '#/core/server/graphql';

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
