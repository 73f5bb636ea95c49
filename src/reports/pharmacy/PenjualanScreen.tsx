import { toCurrency } from '#/core/format/money';
import type { ScreenProps } from '#/core/navigation/types';
import type { Column, RowOf } from '#/core/report/report';
import { ReportTotal } from '#/core/report/totals';
import { graphql } from '#/core/server/graphql';
import { InvoiceReport } from '#/reports/InvoiceReport';

const query = graphql(`
  query ($input: reqLaporanPenjualan) {
    LaporanPenjualanObatV3(inputLaporan: $input) {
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
  { title: 'Dokter', width: 2.25, text: (row) => row.doknama, sort: 'doknama ASC' },
  { title: 'Total', width: 2.25, text: (row) => toCurrency(row.grandtotal, 2), sort: 'grandtotal ASC', right: true },
];

export const PenjualanScreen = ({ navigation }: ScreenProps) => (
  <InvoiceReport
    {...{ navigation, query, columns }}
    title="Laporan Penjualan Obat"
    placeholder="No faktur / pasien / dokter"
    menu={{ url: '/laporan-penjualan-obat', mn_app_jenis: 1 }}
    total={({ totallaporan }) => <ReportTotal label="Grand Total" amount={totallaporan?.totalall} />}
  />
);
