import { toCurrency } from '#/core/format/money';
import type { ScreenProps } from '#/core/navigation/types';
import type { Column, RowOf } from '#/core/report/report';
import { ReportTotal } from '#/core/report/totals';
import { graphql } from '#/core/server/graphql';
import type { DueParams } from '#/reports/dueDates';
import { DueReport } from '#/reports/DueReport';

const query = graphql(`
  query ($input: reqLaporan) {
    Laporanpiutangobat2(inputLaporan: $input) {
      laporan {
        pjnofaktur
        pasnama
        deadline
        total
        kurang
      }
      totallaporan {
        totalkekurangan
      }
    }
  }
`);

const columns: Column<RowOf<typeof query>>[] = [
  { title: 'No Faktur', width: 2.25, text: (row) => row.pjnofaktur, sort: 'pjnofaktur ASC', apart: true },
  { title: 'Pasien', width: 2.25, text: (row) => row.pasnama, sort: 'pasnama ASC' },
  { title: 'Jatuh tempo', width: 2.25, text: (row) => row.deadline, sort: 'deadline ASC' },
  { title: 'Total', width: 2.25, text: (row) => toCurrency(row.kurang, 2), sort: 'kurang ASC', right: true },
];

export const PiutangScreen = (screen: ScreenProps<DueParams>) => (
  <DueReport
    {...{ ...screen, query, columns }}
    title="Laporan Piutang Obat"
    owes="customers"
    total={({ totallaporan }) => <ReportTotal label="Total Kekurangan" amount={totallaporan?.totalkekurangan} />}
  />
);
