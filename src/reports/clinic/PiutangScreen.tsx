import { tglDashymd } from '#/core/format/dates';
import { toCurrency } from '#/core/format/money';
import { byFives } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import type { Column, RowOf } from '#/core/report/report';
import { ReportPage } from '#/core/report/ReportPage';
import { ReportPeriod } from '#/core/report/ReportPeriod';
import { ReportSearch } from '#/core/report/ReportSearch';
import { ReportTable } from '#/core/report/ReportTable';
import { ReportTotal } from '#/core/report/totals';
import { useTenant } from '#/core/report/useTenant';
import { graphql } from '#/core/server/graphql';
import { type DueParams, numbered, useDueDates } from '#/reports/dueDates';

const query = graphql(`
  query ($input: reqLaporan) {
    KlLappiutangobatNew(inputLaporan: $input) {
      status
      datalap {
        pemnofaktur
        pasnama
        deadline
        tanggaldeadline
        kekurangan
      }
      datacount
    }
  }
`);

const columns: Column<RowOf<typeof query, 'datalap'>>[] = [
  { title: 'No. Faktur', width: 2.25, text: (row) => row.pemnofaktur || '-', sort: 'a.pemnofaktur ASC', apart: true },
  { title: 'Pasien', width: 2.25, text: (row) => row.pasnama || '-', sort: 'pasnama ASC' },
  { title: 'Jatuh Tempo', width: 2.25, text: (row) => row.tanggaldeadline || '-', sort: 'dead ASC' },
  {
    title: 'Total',
    width: 2.25,
    text: (row) => (row.kekurangan ? toCurrency(row.kekurangan, 2) : '-'),
    sort: 'kekurangan ASC',
    right: true,
  },
];

const texts = { failed: numbered('MMM005'), missing: `${numbered('MMM004')}!`, moreFailed: 'Network request failed' };

export const PiutangScreen = ({ navigation, route }: ScreenProps<DueParams>) => {
  const { tenant } = useTenant();
  const { filters, quick, deadline } = useDueDates(route.params);
  const input = tenant && {
    affid: tenant.affid,
    reg: tenant.reg,
    tglAwal: tglDashymd(filters.start),
    tglAkhir: tglDashymd(filters.end),
    filter: filters.search,
    sorting: filters.sorting,
    limit: 10,
    offset: 0,
    deadline,
    device: 'kora',
  };
  return (
    <ReportPage navigation={navigation} title="Laporan Piutang Klinik">
      <ReportSearch filters={filters} placeholder="Cari No. Faktur/Pasien" />
      <ReportPeriod filters={filters} label="Tanggal Faktur" quick={quick} />
      <ReportTable
        shrinks
        {...{ query, columns, filters, texts }}
        field="datalap"
        variables={input && { input }}
        next={byFives}
        total={({ datacount }) => <ReportTotal label="Total Kekurangan" amount={datacount} />}
      />
    </ReportPage>
  );
};
