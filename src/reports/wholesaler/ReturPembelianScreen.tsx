import { toCurrency } from '#/core/format/money';
import type { ScreenProps } from '#/core/navigation/types';
import type { Column, RowOf } from '#/core/report/report';
import { ReportTotal } from '#/core/report/totals';
import { graphql } from '#/core/server/graphql';
import { howPaid, InvoiceReport } from '#/reports/InvoiceReport';

const query = graphql(`
  query ($input: reqLaporanPembelian) {
    LaporanReturPembelianObatPBF(inputLaporan: $input) {
      laporan {
        pemofaktur
        supnama
        total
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
  { title: 'Total', width: 3.3, text: (row) => toCurrency(row.total, 2), right: true },
];

export const ReturPembelianScreen = ({ navigation }: ScreenProps) => (
  <InvoiceReport
    {...{ navigation, query, columns }}
    followsDay
    title="Laporan Retur Pembelian"
    placeholder="Cari No. Faktur/Supplier"
    menu={{ url: '/laporan-transaksi-pembelian-obat' }}
    label="Tanggal Retur"
    moreFailed="Gagal mengambil data pembelian"
    also={(tenant) => ({ ...howPaid(tenant), app_jenis: '12' })}
    total={({ totallaporan }) => <ReportTotal label="Total Retur Pembelian" amount={totallaporan?.grand_total} />}
  />
);
