import { graphql } from '#/core/server/graphql';

export const strukpenjualan = graphql(`
  query ($inputTransaksi: reqTransaksi!) {
    StrukPenjualanbatchV2(inputTransaksi: $inputTransaksi) {
      promo
      identitas {
        kl_nama
        kl_alamat
        kl_tlp
      }
      header {
        pjid
        uid
        pasid
        pjresep
        dokid
        pjtanggal
        pjnofaktur
        pjdiskon
        pjdiskontext
        pjpromo
        pjdiskonpromo
        pjnominalpromo
        pjdp
        pjkartu
        pjkartucash
        pjtunai
        pjjenis
        pjket
        pjstatus
        pjfakturpajak
        pjdeadline
        pjhari
        pjpajak
        pjpajaktext
        katid
        pjjaminantext
        pjbiaya
        shfid
        pjtanggalcod
        pasnama
        pasalamat
        pastelp
        doknama
        username
        pasrm
        pasrmparent
        pasparentid
        nama_lengkap
      }
      detail {
        pjdid
        obatid
        soid
        pjdjumlah
        pjdhargabeli
        pjdhpp
        pjdharganormal
        pjdhargajual
        pjdsubtotal
        pjddiskon
        pjddiskontext
        pjdtotal
        pjdexpired
        pjdnobatch
        pjdracikan
        pjdresep
        pjdtuslah
        pjdemba
        pjdket
        pjdflax
        pjdflaxR
        pjdhrgid
        pjdpoin
        pjdnama
        gudid
        uid
        pjdhrgcombo
        obatnama
        obatjenis
        obatetiket
        obatsyarat
        sonama
        hargajual
        tglexpired
      }
      setting {
        dataFindPrinter {
          stgpromostatus1
          stgpromostatus2
          stgpromostatus3
          stgterbilang1
          stgterbilang2
          stgexpired1
        }
      }
    }
  }
`);
