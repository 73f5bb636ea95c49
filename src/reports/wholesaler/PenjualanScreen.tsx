import { plainCurrency, toCurrencyv2 } from '#/core/format/money';
import type { ScreenProps } from '#/core/navigation/types';
import type { Column, RowOf } from '#/core/report/report';
import { ReportTotal } from '#/core/report/totals';
import { graphql } from '#/core/server/graphql';
import { InvoiceReport } from '#/reports/InvoiceReport';

const query = graphql(`
  query ($input: reqLaporanPenjualan) {
    LaporanPenjualanObatPBF(inputLaporan: $input) {
      laporan {
        pjnofaktur
        doknama
        pasnama
        grandtotal
      }
      totallaporan {
        totalall
      }
    }
  }
`);

const columns: Column<RowOf<typeof query>>[] = [
  { title: 'No Faktur', width: 2.25, text: (row) => row.pjnofaktur, sort: 'pjnofaktur ASC', apart: true },
  { title: 'Pasien', width: 2.25, text: (row) => row.pasnama, sort: 'pasnama ASC' },
  { title: 'Apoteker', width: 2.25, text: (row) => row.doknama, sort: 'doknama ASC' },
  { title: 'Total', width: 2.25, text: (row) => plainCurrency(row.grandtotal), right: true },
];

export const PenjualanScreen = ({ navigation, route }: ScreenProps<{ tglawal?: string }>) => (
  <InvoiceReport
    {...{ navigation, query, columns }}
    followsDay
    title="Laporan Penjualan Obat PBF"
    placeholder="No faktur / pasien / apoteker"
    menu={{ url: '/laporan-penjualan-obat', mn_app_jenis: 1 }}
    start={route.params?.tglawal}
    total={({ totallaporan }) => <ReportTotal label="Grand Total" amount={toCurrencyv2(totallaporan?.totalall)} />}
  />
);
