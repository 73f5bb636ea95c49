import { type DataOf, graphql } from '#/core/server/graphql';

export const qLoadLapTransDetail = graphql(`
  query ($a: String, $pjnofaktur: String, $reg: String) {
    loadLapTransDetail(a: $a, pjnofaktur: $pjnofaktur, reg: $reg) {
      status
      message
      data {
        pjnofaktur
        pjid
        pjstatus
        ketstatus
        pjtanggal
        pjdelivery
        pjkurir
        kurir
        service
        pjnoresi
        pjidorderkurir
        pjurlkurir
        idalamat
        namaalamat
        namapenerima
        alamatlengkap
        kecamatan
        kota
        provinsi
        kodepos
        notelp_decrypt
        pelanggan {
          nama_lengkap
          uid
          logo
        }
        appid
        pjsoaid
        nametp
        pjidfendro
        obat {
          pjdid
          appid
          pjdnama
          pjdjumlah
          pjdhargajual
          obatfoto
          pjdket
          pjdnobatch
        }
        totalbarang
        grandtotal
        pjongkir
        pjbayar
        pjnominalpromo
        pjdompi
        pjmetodebayar
        isKomplain
        pjnoresikomplain
        pjkurirkomplain
        pjkettolak
        pjketpembatalan
        pjfotobuktikirim
        stg {
          stgexpired1
        }
      }
    }
  }
`);

/** A medicine order of the online store. */
export type Order = DataOf<typeof qLoadLapTransDetail>;

const stepVariables = '$pjnofaktur: String, $appid: String, $reg: String, $uid: String, $device: String, $mn_kode: String';
const stepArguments = 'pjnofaktur: $pjnofaktur, appid: $appid, reg: $reg, uid: $uid, device: $device, mn_kode: $mn_kode';
const reply = 'status message';

export const mSiapDiantar = graphql(`mutation (${stepVariables}) { siapDiantarV2(${stepArguments}) { ${reply} } }`);
export const mSiapDiambil = graphql(`mutation (${stepVariables}) { siapDiambilV2(${stepArguments}) { ${reply} } }`);
export const mSudahDiambil = graphql(`mutation (${stepVariables}) { sudahDiambilV2(${stepArguments}) { ${reply} } }`);
export const mSedangDiantar = graphql(`mutation (${stepVariables}) { updateSedangDiantarV2(${stepArguments}) { ${reply} } }`);
export const mDiantar = graphql(`
  mutation (${stepVariables}, $pennama: String, $pentelp: String, $penalamat: String) {
    updateDiantarV2(${stepArguments}, pennama: $pennama, pentelp: $pentelp, penalamat: $penalamat) { ${reply} }
  }
`);

export const mTerimaOrder = graphql(`
  mutation ($a: String, $id: String, $time: String, $reg: String, $uid: Int) {
    lapTransTerimaOrder(a: $a, id: $id, time: $time, reg: $reg, uid: $uid) { ${reply} }
  }
`);
export const mTolakOrder = graphql(`
  mutation ($a: String, $id: String, $alasan: String, $t: String, $uid: String, $reg: String) {
    lapTransTolakOrder(a: $a, id: $id, alasan: $alasan, t: $t, uid: $uid, reg: $reg) { ${reply} }
  }
`);

export const mAjukanPembatalan = graphql(`mutation ($input: pembatalanPesananObat!) { ajukanPembatalanObat(input: $input) { ${reply} } }`);
export const mPembatalanTerima = graphql(`mutation ($input: pembatalanPesananObat!) { pembatalanObatTerima(input: $input) { ${reply} } }`);
export const mPembatalanTolak = graphql(`mutation ($input: pembatalanPesananObat!) { pembatalanObatTolak(input: $input) { ${reply} } }`);

export const mKomplainSelesai = graphql(`
  mutation ($appid: String, $pjnofaktur: String, $tgl_acc: String, $uid: Int) {
    komplainSelesai(appid: $appid, pjnofaktur: $pjnofaktur, tgl_acc: $tgl_acc, uid: $uid) { ${reply} }
  }
`);
