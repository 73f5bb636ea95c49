import { graphql } from '#/core/server/graphql';

export const mPenarikanCek = graphql(`
  mutation PenarikanDompiCek($userid: Int) {
    penarikanDompiCek(userid: $userid) {
      status
      message
    }
  }
`);

export const qPenarikanGet = graphql(`
  query PenarikanDompiGet {
    penarikanDompiGet {
      biayaPenarikan
      minimalPenarikan
    }
  }
`);

export const mPenarikanReqOtp = graphql(`
  mutation PenarikanDompiReqOtp($a: String, $userid: Int) {
    penarikanDompiReqOtp(a: $a, userid: $userid) {
      status
    }
  }
`);

export const mPenarikanCreate = graphql(`
  mutation PenarikanDompiCreate($compressParams: String) {
    penarikanDompiCreate(compressParams: $compressParams) {
      status
      message
    }
  }
`);
