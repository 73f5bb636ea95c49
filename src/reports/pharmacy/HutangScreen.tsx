import { toCurrency } from '#/core/format/money';
import type { ScreenProps } from '#/core/navigation/types';
import type { Column, RowOf } from '#/core/report/report';
import { ReportTotal } from '#/core/report/totals';
import { graphql } from '#/core/server/graphql';
import type { DueParams } from '#/reports/dueDates';
import { DueReport } from '#/reports/DueReport';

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

export const HutangScreen = (screen: ScreenProps<DueParams>) => (
  <DueReport
    {...{ ...screen, query, columns }}
    title="Laporan Hutang Obat"
    owes="tenant"
    total={({ totallaporan }) => <ReportTotal label="Total Kekurangan" amount={totallaporan?.kekurangan} />}
  />
);
