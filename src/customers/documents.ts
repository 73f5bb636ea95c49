import { graphql } from '#/core/server/graphql';

export const qListPasien = graphql(`
  query ($input: reqPasienReg!) {
    TransaksiPasienList(inputTransaksiRegPasien: $input) {
      label
      pasid
      pasrm
      pasnama
      pasalamat
      pastelp
      idravika
      pasidgen
      jumKupon
      saldoPoin
      pasjenisharga
      pasjenissatuan
    }
  }
`);

export const qListDokter = graphql(`
  query ($input: reqDokterReg!) {
    TransaksiDokterList(inputTransaksiRegDokter: $input) {
      label
      dokid
      doknama
      dokspesialis
    }
  }
`);

export const customRM = graphql(`
  query ($input: reqPasienReg!) {
    cekCustomrm(inputTransaksiRegPasien: $input) {
      customRmstatus
      defaultPasrm
    }
  }
`);

export const transaksiPasienReg = graphql(`
  mutation ($input: reqPasienReg!) {
    Transaksipasienregrm(inputTransaksiRegPasien: $input) {
      status
      data {
        pasid
        message
        label
        pasnama
      }
    }
  }
`);

export const transaksiDokterReg = graphql(`
  mutation ($input: reqDokterReg!) {
    TransaksiDokterRegV2(inputTransaksiRegDokter: $input) {
      status
      data {
        dokid
        message
        doknama
      }
    }
  }
`);
