import { graphql } from '#/core/server/graphql';

export const qDashboardCustomer = graphql(`
  query DashboardCustomer(
    $a: String
    $reg: String
    $bulan: String
    $bulan1: String
    $proses: String
    $device: String
    $date: String
    $cari: Int
    $jenis: Int
    $combomob: Int
    $akses: [String]
  ) {
    mainMenuCustomer(
      a: $a
      reg: $reg
      bulan: $bulan
      bulan1: $bulan1
      proses: $proses
      device: $device
      date: $date
      cari: $cari
      jenis: $jenis
      combomob: $combomob
      akses: $akses
    ) {
      status
      message
      data {
        LoyalCustomer {
          y
          persen
        }
        PotensialCustomer {
          y
          persen
        }
        ProspekCustomer {
          y
          persen
        }
        BelumProspek {
          y
          persen
        }
        TotalCustomer {
          y
          persen
        }
        DataPasienbaru {
          y
          persen
        }
        DataKunjungan {
          y
          persen
        }
      }
    }
  }
`);
