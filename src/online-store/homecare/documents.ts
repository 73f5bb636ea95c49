import { rowsIn } from '#/core/lists/usePagedQuery';
import { graphql, type RowOf } from '#/core/server/graphql';

const row = 'jhid jhhari jhjamawal jhjamakhir jh24jam jhstatus';
const reply = 'status message';

export const qLoadDokter = graphql(`
  query ($a: String, $cari: String, $limit: Int, $offset: Int) {
    loadDokter(a: $a, cari: $cari, limit: $limit, offset: $offset) {
      status
      data {
        pgdokid
        dokid
        doknama
        dokspesialis
        doknostr
        dokfoto
        jumlahJadwal
      }
    }
  }
`);
export type Doctor = RowOf<typeof qLoadDokter>;

export const qLoadJadwal = graphql(`
  query ($pgdokid: Int, $cari: String, $hariAktif: [Int]) {
    loadJadwal(pgdokid: $pgdokid, cari: $cari, hariAktif: $hariAktif) {
      status
      data {
        posgrobatid
        obatnama
        jadwal { ${row} }
      }
    }
  }
`);
export type Service = RowOf<typeof qLoadJadwal>;

export const qLoadLayanan = graphql(`
  query ($appid: String, $cari: String, $offset: Int) {
    loadLayanan(appid: $appid, cari: $cari, offset: $offset) {
      status
      data {
        posgrobatid
        obatnama
        obatpasrohrg
        obatperjam
      }
    }
  }
`);
export const qLoadJadwalPerLayanan = graphql(`
  query ($pgdokid: Int, $posgrobatid: Int) {
    loadJadwalPerLayanan(pgdokid: $pgdokid, posgrobatid: $posgrobatid) {
      status
      message
      data { ${row} }
    }
  }
`);

export const mToggleJadwal = graphql(
  `mutation ($jhid: Int, $jhstatus: Int) { toggleJadwal(jhid: $jhid, jhstatus: $jhstatus) { ${reply} } }`,
);
export const mToggleLayanan = graphql(`
  mutation ($pgdokid: Int, $posgrobatid: Int, $jhstatus: Int) {
    toggleLayanan(pgdokid: $pgdokid, posgrobatid: $posgrobatid, jhstatus: $jhstatus) { ${reply} }
  }
`);
export const mHapusJadwal = graphql(`mutation ($jhid: Int) { hapusJadwal(jhid: $jhid) { ${reply} } }`);
export const mHapusLayanan = graphql(`
  mutation ($pgdokid: Int, $posgrobatid: Int) { hapusLayanan(pgdokid: $pgdokid, posgrobatid: $posgrobatid) { ${reply} } }
`);
export const mSimpanJadwal = graphql(`
  mutation ($pgdokid: Int, $posgrobatid: Int, $jadwal: [iJadwal]) {
    simpanJadwal(pgdokid: $pgdokid, posgrobatid: $posgrobatid, jadwal: $jadwal) { ${reply} }
  }
`);

/** The rows of an answer. Here a status of 0 is a failure, not an empty list. */
export function rowsOrFail<R>(field: Parameters<typeof rowsIn<R>>[0]): readonly R[] {
  if (Number(field?.status) === 0) throw new Error('status 0');
  return rowsIn(field);
}
