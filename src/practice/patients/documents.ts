import { graphql, type ResultOf } from '#/core/server/graphql';

export const qListPasien = graphql(`
  query DokterPasien($input: reqPasienReg!) {
    DokTransaksiPasienList(inputTransaksiRegPasien: $input) {
      label
      pasid
      pasrm
      pasnama
      pasalamat
      pastelp
      idravika
      pasidgen
      pasnobpjs
      pasnokk
      paskota
      pasalergi
      pasalergimakanan
      paspekerjaan
      pasemail
      pasgoldarah
      pastgllahir
      pasjk
      pasnoktp
      kecamatan
      kota
      provinsi
      umur
      pendid
      paspendidikan
      agid
      pasagama
      pasid_satusehat
      pasconsent
      idprovinsi
      idkota
      idkecamatan
      parentid
      parentrm
      parentnama
      passtatussambung
      penid
      pennama
      pennik
      pennik_cari
      pentgllahir
      penhubungan
      penjk
      pentelp
      penpengantar
      penidentitas
      pentempatlahir
      penalamat
      pasaktif
    }
  }
`);

/** By what a patient is known again. */
export const qKnownPatients = graphql(`
  query DokterPasienDikenal($input: reqPasienReg!) {
    DokTransaksiPasienList(inputTransaksiRegPasien: $input) {
      pasid
      pasrm
      pasnama
      pastelp
      pastgllahir
      pasnoktp
      pasnobpjs
      pasaktif
    }
  }
`);

export type PatientRow = NonNullable<NonNullable<ResultOf<typeof qListPasien>['DokTransaksiPasienList']>[number]>;
