import { graphql } from '#/core/server/graphql';

export const qDashboardForecast = graphql(`
  query DashboardForecast(
    $a: String
    $reg: String
    $jenis: String
    $tahun: String
    $tahun1: String
    $bulan: String
    $bulan1: String
    $tglAwal: String
    $tglAkhir: String
    $device: String
    $proses: String
    $cari: Int
  ) {
    mainMenuForecast(
      a: $a
      reg: $reg
      jenis: $jenis
      tahun: $tahun
      tahun1: $tahun1
      bulan: $bulan
      bulan1: $bulan1
      tglAwal: $tglAwal
      tglAkhir: $tglAkhir
      device: $device
      proses: $proses
      cari: $cari
    ) {
      status
      message
      data {
        paretoA
        paretoB
        paretoC
        paretoMin
        paA
        paB
        paC
        paMin
        nominalParetoA
        nominalParetoB
        nominalParetoC
        nominalParetoMin
        status1
        status2
        status3
        status4
        pStatus1
        pStatus2
        pStatus3
        pStatus4
        pengadaan1
        pengadaan2
        pengadaan3
        pengadaan4
        countData
        grandtotal
        interval
        total
        katlaris {
          nama
          y
          jmlterjual
          frek
          persen
        }
      }
    }
  }
`);
