import { graphql, type ResultOf } from '#/core/server/graphql';

export const qDashboardKeuangan = graphql(`
  query DashboardKeuangan($a: String, $reg: String, $periode: Int, $mn_jenis: Int, $tanggal: String, $akses: [String]) {
    mainMenuKeuangan(a: $a, reg: $reg, periode: $periode, mn_jenis: $mn_jenis, tanggal: $tanggal, akses: $akses) {
      status
      message
      data {
        dataAset {
          y
        }
        dataCash {
          y
        }
        dataPasiva {
          y
        }
        dataPendapatan {
          y
        }
        dataPengeluaran {
          y
        }
        dataLabarugi {
          y
        }
        dataHutang {
          y
          jmlfaktur
        }
        dataPiutang {
          y
          jmlfaktur
        }
        dataPiutangKlinik {
          y
          jmlfaktur
        }
      }
      tanggal {
        awalFakturHutang
        awalFakturPiutang
        awalFakturPiutangKlinik
      }
    }
  }
`);

type Answer = NonNullable<ResultOf<typeof qDashboardKeuangan>['mainMenuKeuangan']>;
export type FinanceSeries = NonNullable<Answer['data']>;
export type FirstDue = NonNullable<Answer['tanggal']>;
