import { graphql } from '#/core/server/graphql';

const itemFields = `
  hrgbeli
  hrgdiskon1
  hrgdiskon2
  hrgdiskon3
  hrgid
  hrgjual1
  hrgjual2
  hrgjual3
  hrgpp
  katonama
  lokid
  loknama
  obatid
  obatjenis
  obatkode
  obatnama
  pabnama
  sodhasilkonversi
  sodid
  soid
  sonama
  stok
`;

export const loadPengaturanxBank = graphql(`
  query ($input: reqTransaksi!) {
    PengaturanxBank(inputTransaksi: $input) {
      status
      pengaturan {
        stgemba
        stgppn
        stgtuslah
      }
      listbank {
        akid
        aknama
      }
    }
  }
`);

export const pencarianObat = graphql(`
  query ($input: reqTransaksi!) {
    TransPencarianObatbatchPjV2(inputTransaksi: $input) {
      status
      obat {
        ${itemFields}
      }
      type
    }
  }
`);

export const mPencarianObatBarcodeKode = graphql(`
  mutation ($input: reqTransaksi!) {
    mTransPencarianObatbatchPjV2BarcodeKode(inputTransaksi: $input) {
      status
      obat {
        ${itemFields}
      }
      type
    }
  }
`);

export const pencarianRacikan = graphql(`
  query ($input: reqTransaksi!) {
    TransPencarianRacikan(inputTransaksi: $input) {
      status
      obat {
        obatid
        obatkode
        obatnama
        katoid
        katonama
        obatstatus
      }
    }
  }
`);

export const detailRacikan = graphql(`
  query ($input: reqTransaksi!) {
    TransRacikanDetail(inputTransaksi: $input) {
      status
      obat {
        ${itemFields}
        jumlah
        orharga
      }
      type
    }
  }
`);

export const satuanobat = graphql(`
  mutation ($input: TransSatuan!) {
    TransSatuanObat(inputTransaksi: $input) {
      status
      satuan {
        obatid
        sonama
        sodid
        soid
        sodhasilkonversi
        sodurut
      }
      pengaturan {
        stgemba
        stgtuslah
      }
    }
  }
`);

export const ubahHarga = graphql(`
  mutation ($input: TransSatuan!) {
    TransUbahHargabatchV2(inputTransaksi: $input) {
      status
      obat {
        ${itemFields}
      }
    }
  }
`);

export const mSellingInfoThirdParty = graphql(`
  mutation ($input: reqTransaksi!) {
    mSellingInfoThirdParty(inputTransaksi: $input) {
      status
      message
      captions {
        title
        description
        btnAccept
        btnDenied
        deniedDescription
      }
    }
  }
`);

export const qQrisCekAktif = graphql(`
  mutation ($a: String!) {
    qrisLoadBiaya(a: $a) {
      stgqrisaktif
      qrisMinBelanja
      qrisMaxBelanja
    }
  }
`);

export const qQrisTolak = graphql(`
  mutation ($uid: Int!, $appid: String!, $ipaddress: String!, $kl_id: Int!, $listCustom: [dataCustom]) {
    qrisPaymentTolak(uid: $uid, appid: $appid, ipaddress: $ipaddress, kl_id: $kl_id, listCustom: $listCustom) {
      status
      message
    }
  }
`);

export const mCekAksesDiskon = graphql(`
  mutation ($cekdiskon: String!) {
    cekAksesDiskon(cekdiskon: $cekdiskon) {
      status
      message
    }
  }
`);

export const mOpenAksesDiskon = graphql(`
  mutation ($cekdiskon: String!) {
    openAksesDiskon(cekdiskon: $cekdiskon) {
      status
      message
      open_id
    }
  }
`);

export const mCloseAksesDiskon = graphql(`
  mutation ($cekdiskon: String!) {
    closeAksesDiskon(cekdiskon: $cekdiskon) {
      status
      message
    }
  }
`);
