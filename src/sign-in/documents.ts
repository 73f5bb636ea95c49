/*
 * Holds the GraphQL documents of the sign-in code, from logging in and resetting a password to
 * menu rights and the switch log. Where two mutations answer alike, their selection is written
 * once as a string and put into both, so that callers can handle either answer with the same code.
 */
import { graphql } from '#/core/server/graphql';

// both kinds of login answer alike, in types of their own
const loginAnswer = `{
  datalogin {
    affid gak kl_id kl_logo kl_nama apt_logo apt_nama logo nama_lengkap id imgUrl gr_id domain app_jenis
    dokid dataDokterPG lvl app_reg nostr dr_spclst gr_pjstok tanggal_reset
    errors { path message }
  }
  token { token refreshToken }
}`;

export const mutatLogin = graphql(`mutation Login($inputLogin: reqLogin) { zulogin(inputLogin: $inputLogin) ${loginAnswer} }`);

/**
 * `ask` in `login.ts` returns this answer under the type taken from `mutatLogin`, so the two
 * selections have to stay the same.
 */
export const mutatLoginDok = graphql(`mutation LoginDokter($inputLogin: reqLogin) { zuLoginDctr(inputLogin: $inputLogin) ${loginAnswer} }`);

export const mutatGroupUser = graphql(`
  mutation GroupUser($inputMenuGroup: reqGroupUser) {
    mutGroupUserV2(inputMenuGroup: $inputMenuGroup) {
      gak
      Items {
        mn_nama
        mn_kode
      }
      Items1 {
        mn_url
        mn_kode
        mn_nama
      }
      menumini {
        mn_id
        mn_url
      }
    }
  }
`);

/**
 * `input` is a single string: `logSwitch` packs id, device, tenant and time into JSON before
 * sending it, and carries on if the request fails.
 */
export const mutatSwitchLog = graphql(`
  mutation SwitchLog($input: String) {
    zuswitchlog(input: $input)
  }
`);

export const queryTemplateLogin = graphql(`
  query TemplateLogin {
    Templatelogin {
      labelrequestdemo
      tombolrequest
      tombolinfo
    }
  }
`);

export const queryInfoEdukasi = graphql(`
  query InfoEdukasi($inputInfo: reqInfo) {
    infoEdukasi(inputInfo: $inputInfo) {
      imguri
      info {
        imid
        imkategori
        imgambar
        imurl
        imjudul
        imketerangan
        imtombol
      }
    }
  }
`);

export const mutatReqDemo = graphql(`
  mutation RequestDemo {
    Requestdemolink {
      reqdemouri
    }
  }
`);

const resetAnswer = `{ gak errors { path title message } }`;

export const mutatReset = graphql(
  `mutation ResetPassword($domain: String!, $email: String!) { ravkresetuser(domain: $domain, email: $email) ${resetAnswer} }`,
);

export const mutatResetDokter = graphql(
  `mutation ResetPasswordDokter($domain: String!, $email: String!) { zuRstUsrDctr(domain: $domain, email: $email) ${resetAnswer} }`,
);
