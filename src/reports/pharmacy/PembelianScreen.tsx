import { toCurrency } from '#/core/format/money';
import type { ScreenProps } from '#/core/navigation/types';
import { BranchButton } from '#/core/report/BranchButton';
import { type Column, firstPage, period, type RowOf } from '#/core/report/report';
import { ReportPage } from '#/core/report/ReportPage';
import { ReportPeriod } from '#/core/report/ReportPeriod';
import { ReportSearch } from '#/core/report/ReportSearch';
import { ReportTable } from '#/core/report/ReportTable';
import { TotalBar } from '#/core/report/totals';
import { useReportFilters } from '#/core/report/useReportFilters';
import { useTenant } from '#/core/report/useTenant';
import { graphql } from '#/core/server/graphql';
import { isOutlet } from '#/core/session/outlet';

const query = graphql(`
  query ($input: reqLaporanPembelian) {
    LaporanPembelianObatV2(inputLaporan: $input) {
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

export const PembelianScreen = ({ navigation }: ScreenProps) => {
  const { tenant, branch } = useTenant({ url: '/laporan-transaksi-pembelian-obat' });
  const filters = useReportFilters();
  const pemojenis = isOutlet(tenant?.ownJenis, 'drugstore') ? 'TUNAI' : '';
  return (
    <ReportPage navigation={navigation} title="Laporan Pembelian Obat">
      <BranchButton {...branch} />
      <ReportSearch filters={filters} placeholder="Cari No. Faktur/Supplier" />
      <ReportPeriod filters={filters} label="Tanggal Faktur" />
      <ReportTable
        {...{ query, columns, filters }}
        variables={tenant && { input: { ...firstPage(tenant, filters), ...period(filters), pemojenis } }}
        texts={{ moreFailed: 'Gagal mengambil data pembelian' }}
        total={({ totallaporan }) => <TotalBar label="Total Pembelian" amount={totallaporan?.grand_total} />}
      />
    </ReportPage>
  );
};
