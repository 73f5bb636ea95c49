import { toCurrency } from '#/core/format/money';
import type { ScreenProps } from '#/core/navigation/types';
import type { Column, RowOf } from '#/core/report/report';
import { ReportTotal } from '#/core/report/totals';
import { graphql } from '#/core/server/graphql';
import type { DueParams } from '#/reports/dueDates';
import { DueReport } from '#/reports/DueReport';

const query = graphql(`
  query ($input: reqLaporan) {
    LaporanPembayaranHutangPBF(inputLaporan: $input) {
      laporan {
        pemofaktur
        supnama
        deadline
        jml_bayar
      }
      totallaporan {
        grand_total
      }
    }
  }
`);

const columns: Column<RowOf<typeof query>>[] = [
  { title: 'No Faktur', width: 2.25, text: (row) => row.pemofaktur, sort: 'pemofaktur ASC' },
  { title: 'Supplier', width: 2.25, text: (row) => row.supnama, sort: 'supnama ASC' },
  { title: 'Jatuh tempo', width: 2.25, text: (row) => row.deadline, sort: 'deadline ASC' },
  { title: 'Total', width: 2.25, text: (row) => toCurrency(row.jml_bayar, 2), sort: 'jml_bayar ASC', right: true },
];

export const PembayaranHutangScreen = (screen: ScreenProps<DueParams>) => (
  <DueReport
    {...{ ...screen, query, columns }}
    title="Laporan Pembayaran Hutang"
    owes="tenant"
    allDates
    total={({ totallaporan }) => <ReportTotal label="Total Pembayaran" amount={totallaporan?.grand_total} />}
  />
);
