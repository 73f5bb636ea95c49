import { graphql } from '#/core/server/graphql';

export const getKopMobile = graphql(`
  query ($input: reqgetKopMobile!) {
    getKopMobile(InputgetKopMobile: $input) {
      status
      data {
        kl_nama
        kl_no_reg
        kl_alamat
        kl_kota
        kl_tlp
        kl_email
        kl_website
      }
    }
  }
`);

const shiftFields = `
  shfid
  shfbuka
  shftutup
  shfawal
  shfakhir
  shfnote
  uid
  shfuid
  shfuser
  shfkode
  shfpenjualan
  shfreturpenjualan
  shfpembayaranpiutang
  shfpembayaranklinik
  shfreturklinik
  shfpiutangklinik
  shfjurnalmasuk
  shfjurnalkeluar
`;

export const getViewtutup = graphql(`
  query ($input: reqgetViewtutup!) {
    getViewtutup(InputgetViewtutup: $input) {
      status
      data {
        ${shiftFields}
        nama_lengkap
        username1
        kl_kota
      }
    }
  }
`);

const saleFields = `
  pjid
  pjtanggal
  pjnofaktur
  pasnama
  pjdiskon
  pjpajak
  total
  grand
  pjtunai
  pjbiaya
`;

export const getViewdetail = graphql(`
  query ($input: reqgetViewdetail!) {
    getViewdetail(InputgetViewdetail: $input) {
      status
      data {
        ${shiftFields}
        nama_lengkap
        username1
        kl_kota
      }
      datapenjualan {
        ${saleFields}
      }
      dataqris {
        ${saleFields}
      }
      datapiutang {
        piudotanggal
        pjnofaktur
        pasnama
        piudobayar
      }
      dataretur {
        retpjotanggal
        pjnofaktur
        pjdnama
        retdpjojumlah
        pjdkonversi
        sonama
        retdpjoharga
        retdpjopotongan
        retdpjototal
        retpjopajak
        retpjodiskon
      }
    }
  }
`);

export const getShift = graphql(`
  query ($input: reqgetShift!) {
    getShift(InputgetShift: $input) {
      status
      data {
        ${shiftFields}
      }
    }
  }
`);

export const cmbJadwalShift = graphql(`
  query ($input: reqcmbJadwalShift!) {
    cmbJadwalShift(InputcmbJadwalShift: $input) {
      status
      data {
        jadsid
        jadsnama
      }
    }
  }
`);

export const cmbUser = graphql(`
  query ($input: reqcmbUser!) {
    cmbUser(InputcmbUser: $input) {
      user_id
      username
    }
  }
`);

export const postBukaShift = graphql(`
  mutation MutGantiShift($input: reqpostBukaShift!) {
    postBukaShift(InputpostBukaShift: $input) {
      status
      message
      kode
    }
  }
`);

export const getKeuangan = graphql(`
  mutation MutgetKeuangan($input: reqgetKeuangan!) {
    getKeuangan(InputgetKeuangan: $input) {
      penjualan
      piutang
      retur
    }
  }
`);

export const postTutupShift = graphql(`
  mutation MutTutupShift($input: reqpostTutupShift!) {
    postTutupShift(InputpostTutupShift: $input) {
      status
      message
    }
  }
`);
