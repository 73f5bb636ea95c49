import { type DataOf, graphql } from '#/core/server/graphql';

export const qDashboardObat = graphql(`
  query DashboardObat($a: String, $kl_id: Int, $app_jenis: String, $periode: Int, $tanggal: String, $akses: [Boolean], $reg: String) {
    loadDashboardObat(a: $a, kl_id: $kl_id, app_jenis: $app_jenis, periode: $periode, tanggal: $tanggal, akses: $akses, reg: $reg) {
      status
      message
      errorMessage
      data {
        dataNilaiObat {
          count
          nilai
        }
        dataObatExpired {
          count
          nilai
          peningkatan
        }
        dataObatStokHabis {
          count
        }
        dataObatStokHilang {
          count
          peningkatan
          statistik {
            total
          }
        }
        dataPengadaanObatTerbanyak {
          ranking {
            obatnama
            jumlah
            satuan
          }
          statistik {
            total
          }
        }
        dataObatTerlaris {
          obatnama
          jumlah
          satuan
        }
      }
    }
  }
`);

export type MedicineData = DataOf<typeof qDashboardObat>;
