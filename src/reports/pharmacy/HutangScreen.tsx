import { tglDashymd } from '#/core/format/dates';
import { toCurrency } from '#/core/format/money';
import { byFives } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import { type Column, firstPage, period, type RowOf } from '#/core/report/report';
import { ReportPage } from '#/core/report/ReportPage';
import { ReportPeriod } from '#/core/report/ReportPeriod';
import { ReportSearch } from '#/core/report/ReportSearch';
import { ReportTable } from '#/core/report/ReportTable';
import { TotalBar } from '#/core/report/totals';
import { useTenant } from '#/core/report/useTenant';
import { graphql } from '#/core/server/graphql';
import { type DueParams, numbered, useDueDates } from '#/reports/dueDates';

const query = graphql(`
  query ($input: reqLaporan) {
    LaporanHutang(inputLaporan: $input) {
      laporan {
        pemofaktur
        supnama
        deadline
        pemograndtotal
        kekurangan
      }
      totallaporan {
        kekurangan
      }
    }
  }
`);

const columns: Column<RowOf<typeof query>>[] = [
  { title: 'No Faktur', width: 2.25, text: (row) => row.pemofaktur, sort: 'pemofaktur ASC' },
  { title: 'Supplier', width: 2.25, text: (row) => row.supnama, sort: 'supnama ASC' },
  { title: 'Jatuh tempo', width: 2.25, text: (row) => row.deadline, sort: 'jth_tempo ASC' },
  { title: 'Total', width: 2.25, text: (row) => toCurrency(row.kekurangan, 2), sort: 'pemograndtotal ASC', right: true },
];

const texts = { failed: numbered('MMM000'), missing: numbered('MMM001'), moreFailed: 'Gagal mengambil data hutang' };

export const HutangScreen = ({ navigation, route }: ScreenProps<DueParams>) => {
  const { tenant } = useTenant();
  const { filters, quick, deadline } = useDueDates(route.params);
  const variables = tenant && {
    input: { ...firstPage(tenant, filters), ...period(filters), date: tglDashymd(new Date()), device: 'kora', deadline },
  };
  return (
    <ReportPage navigation={navigation} title="Laporan Hutang Obat">
      <ReportSearch filters={filters} placeholder="Cari No. Faktur/Supplier" />
      <ReportPeriod filters={filters} label="Tanggal Faktur" quick={quick} />
      <ReportTable
        {...{ query, variables, columns, filters, texts }}
        next={byFives}
        total={({ totallaporan }) => <TotalBar label="Total Kekurangan" amount={totallaporan?.kekurangan} />}
      />
    </ReportPage>
  );
};
