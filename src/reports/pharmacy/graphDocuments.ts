import { graphql } from '#/core/server/graphql';

export const qRights = graphql(`
  query ($input: reqGroupUser) {
    MenuGroupUser(inputMenuGroup: $input) {
      gak
      Items1 {
        mn_url
      }
    }
  }
`);

export const qSuppliers = graphql(`
  query ($input: reqGrafik) {
    GrafikSuplier(inputGrafik: $input) {
      supid
      supnama
    }
  }
`);

export const qYears = graphql(`
  query ($affid: ID!, $app_jenis: String, $reg: String) {
    GrafikTahun(affid: $affid, app_jenis: $app_jenis, reg: $reg) {
      tahunpembelian {
        thn
      }
      tahunpenjualan {
        thn
      }
      gak
    }
  }
`);

const sums = `
  Items {
    total
    tgl
    bln
    thn
  }
  gak
`;

export const qPurchases = graphql(`
  query ($input: reqGrafik) {
    graph: GrafikPembelian2(inputGrafik: $input) {
      ${sums}
    }
  }
`);

export const qSales = graphql(`
  query ($input: reqGrafik) {
    graph: GrafikPenjualan2(inputGrafik: $input) {
      ${sums}
    }
  }
`);

export const qBestSellers = graphql(`
  query ($input: reqGrafik) {
    graph: GrafikTerlaris2(inputGrafik: $input) {
      Items {
        total
        nama
        satuan
        obatid
      }
      gak
    }
  }
`);
