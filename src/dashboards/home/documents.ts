import { graphql } from '#/core/server/graphql';

export const qDashboard = graphql(`
  query Dashboard($a: String, $periode: Int, $tanggal: String, $app_jenis: Int, $user_id: Int, $reg: String) {
    mainMenuDashboard(a: $a, periode: $periode, tanggal: $tanggal, app_jenis: $app_jenis, user_id: $user_id, reg: $reg) {
      penjualanUmum {
        jumfaktur
        grandtotal
        item
      }
      penjualanPasro {
        jumfaktur
        grandtotal
        item
      }
      pembayaranKasir {
        jumfaktur
        grandtotal
        item
      }
      pendapatanHC {
        jumfaktur
        grandtotal
        item
      }
      totalPendapatan {
        jumfaktur
        grandtotal
        item
      }
      pesananOnline {
        jumfaktur
        grandtotal
        item
      }
    }
  }
`);

const popupFields = `
  imid
  imjudul
  imgambar
  imkategori
  imurl
  imurutan
  imstatus
  imcreated
  imketerangan
  imtombol
`;

export const infoPopUp = graphql(`
  mutation InfoPopUp($input: reqInfoPopUp) {
    infoPopUpV3(input: $input) {
      data {
        ${popupFields}
      }
      dataBanner {
        ${popupFields}
      }
    }
  }
`);

export const cekVersi = graphql(`
  mutation CekVersi($input: reqUpdateVersiApp) {
    mutCekVersiZuMob(inputUpdateVersiApp: $input) {
      status
      level
      message
      type
    }
  }
`);

export const mMenuDashboardInfoSeting = graphql(`
  mutation DashboardInfoSeting($a: String, $r: String) {
    mainMenuDashboardInfoSeting(a: $a, r: $r) {
      status
      message
      infoSeting
    }
  }
`);

export const mSetLogMetadata = graphql(`
  mutation SetLogMetadata($input: reqLogMetadata) {
    setLogMetadata(input: $input) {
      status
    }
  }
`);
