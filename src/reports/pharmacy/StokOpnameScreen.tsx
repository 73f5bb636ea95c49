import { toCurrency } from '#/core/format/money';
import { readAmount } from '#/core/format/numbers';
import type { ScreenProps } from '#/core/navigation/types';
import { type Column, firstPage, period, type RowOf } from '#/core/report/report';
import { ReportPage } from '#/core/report/ReportPage';
import { PlainPeriod } from '#/core/report/ReportPeriod';
import { ReportSearch } from '#/core/report/ReportSearch';
import { ReportTable } from '#/core/report/ReportTable';
import { TotalRow } from '#/core/report/totals';
import { useBatch } from '#/core/report/useBatch';
import { useReportFilters } from '#/core/report/useReportFilters';
import { useTenant } from '#/core/report/useTenant';
import { graphql } from '#/core/server/graphql';
import { isOutlet } from '#/core/session/outlet';

const query = graphql(`
  query ($input: reqLaporanStokOpname) {
    LaporanStokOpnameV2(inputLaporan: $input) {
      laporan {
        obatnama
        sopselisih
        sophrgpp
      }
      totallaporan {
        totalhpp
      }
    }
  }
`);

const columns: Column<RowOf<typeof query>>[] = [
  { title: 'Nama Obat', width: 3.3, text: (row) => row.obatnama, sort: 'obatnama ASC' },
  { title: 'Selisih', width: 3.3, text: (row) => row.sopselisih, sort: 'sopselisih ASC', right: true },
  {
    title: 'Nominal Selisih',
    width: 3.3,
    text: (row) => toCurrency(readAmount(row.sopselisih) * readAmount(row.sophrgpp), 2),
    right: true,
  },
];

export const StokOpnameScreen = ({ navigation }: ScreenProps) => {
  const { tenant } = useTenant();
  const { batch, instead } = useBatch({ loading: 'Loading ...', failed: 'Gagal mengambil data pengaturan ...' });
  const filters = useReportFilters({ followsDay: true });
  // nothing is asked before it is known how the stock is kept
  const input = instead
    ? undefined
    : tenant && {
        ...firstPage(tenant, filters),
        ...period(filters),
        obatjenis: isOutlet(tenant.ownJenis, 'drugstore') ? 'NON KONSINYASI' : '',
        custombatch: batch,
      };
  return (
    <ReportPage navigation={navigation} title="Laporan Stok Opname" customMarginBottom={0}>
      <ReportSearch filters={filters} placeholder="Nama Obat" />
      <PlainPeriod filters={filters} />
      <ReportTable
        {...{ query, columns, filters, instead }}
        variables={input && { input }}
        texts={{ moreFailed: 'Gagal mengambil data Stok Opname' }}
        total={({ totallaporan }) => <TotalRow label="Total HPP" value={`Rp ${toCurrency(totallaporan?.totalhpp, 2)}`} />}
      />
    </ReportPage>
  );
};
