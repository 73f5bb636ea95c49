import { toCurrency } from '#/core/format/money';
import type { ScreenProps } from '#/core/navigation/types';
import type { Column, RowOf } from '#/core/report/report';
import { ReportTotal } from '#/core/report/totals';
import { graphql } from '#/core/server/graphql';
import { howPaid, InvoiceReport } from '#/reports/InvoiceReport';

const query = graphql(`
  query ($input: reqLaporanPembelianPBF) {
    LaporanPembelianObatPBF(inputLaporan: $input) {
      laporan {
        pemofaktur
        supnama
        pemograndtotal
      }
      totallaporan {
        grand_total
      }
    }
  }
`);

const columns: Column<RowOf<typeof query>>[] = [
  { title: 'No Faktur', width: 3.3, text: (row) => row.pemofaktur, sort: 'pemofaktur ASC' },
  { title: 'Supplier', width: 3.3, text: (row) => row.supnama, sort: 'supnama ASC' },
  { title: 'Total', width: 3.3, text: (row) => toCurrency(row.pemograndtotal, 2), sort: 'pemograndtotal ASC', right: true },
];

export const PembelianScreen = ({ navigation }: ScreenProps) => (
  <InvoiceReport
    {...{ navigation, query, columns }}
    followsDay
    title="Laporan Pembelian"
    placeholder="Cari No. Faktur/Supplier"
    menu={{ url: '/laporan-transaksi-pembelian-obat' }}
    moreFailed="Gagal mengambil data pembelian"
    also={(tenant) => ({ ...howPaid(tenant), querymobile: '1' })}
    total={({ totallaporan }) => <ReportTotal label="Total Pembelian" amount={totallaporan?.grand_total} />}
  />
);
