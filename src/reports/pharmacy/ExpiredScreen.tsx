import { useState } from 'react';

import { tglDashNoSpace, tglSpasi } from '#/core/format/dates';
import { toCurrency } from '#/core/format/money';
import type { ScreenProps } from '#/core/navigation/types';
import { BranchButton } from '#/core/report/BranchButton';
import { type Column, firstPage, type RowOf } from '#/core/report/report';
import { ReportPage } from '#/core/report/ReportPage';
import { ReportPeriod } from '#/core/report/ReportPeriod';
import { ReportSearch } from '#/core/report/ReportSearch';
import { ReportTable } from '#/core/report/ReportTable';
import { useReportFilters } from '#/core/report/useReportFilters';
import { useTenant } from '#/core/report/useTenant';
import { useWarehouse, WarehouseBox, WarehouseButton } from '#/core/report/useWarehouse';
import { graphql } from '#/core/server/graphql';

const query = graphql(`
  query ($input: reqLaporan) {
    LaporanedbatchV2(inputLaporan: $input) {
      laporan {
        obatnama
        pemdoexpired
        stok
        sonama
        sonama1
        mshnobatch
        mshtglexpired
        stokakhir
      }
    }
  }
`);

const columns: Column<RowOf<typeof query>>[] = [
  { title: 'Nama Obat', width: 3.3, text: (row) => `${row.obatnama ?? ''}\n(BATCH : ${row.mshnobatch || '-'})`, sort: 'obatnama ASC' },
  { title: 'Sisa Stok', width: 3.3, text: (row) => `${toCurrency(row.stokakhir, 2)} ${row.sonama ?? ''}`, right: true },
  { title: 'Tanggal Expired', width: 3.3, text: (row) => tglSpasi(row.mshtglexpired) || '-', sort: 'mshtglexpired ASC' },
];

/** The days that each quick period stands for; the last one stands for the two dates. */
const days = [0, 30, 15, 7, null];

const labels = ['Sudah Expired', '30 Hari', '15 Hari', '7 Hari', 'Tanggal Expired'];

const ExpiredBatches = ({ navigation, wholesale }: Pick<ScreenProps, 'navigation'> & { wholesale: boolean }) => {
  const { tenant, branch } = useTenant({ url: '/obatexpired' });
  const { gudid, warehouse, instead } = useWarehouse(tenant, { failed: 'Gagal mengambil data gudang.' });
  const filters = useReportFilters();
  const [active, setActive] = useState(1);
  const interval = days[active - 1];
  const dates =
    interval === null
      ? { tanggalawal: tglSpasi(filters.start), tanggalakhir: tglSpasi(filters.end) }
      : { tanggalawal: '', tanggalakhir: '' };
  const variables = tenant && {
    input: {
      ...firstPage(tenant, filters),
      ...dates,
      interval,
      gudid,
      date: tglDashNoSpace(new Date()),
      custombatch: true,
      app_jenis: tenant.app_jenis,
    },
  };
  return (
    <ReportPage navigation={navigation} title="Laporan Obat Expired">
      {instead ?? (
        <>
          <BranchButton {...branch} />
          {wholesale ? <WarehouseBox {...warehouse} /> : <WarehouseButton {...warehouse} />}
          <ReportSearch filters={filters} placeholder="Nama Obat / Batch" />
          <ReportPeriod
            filters={filters}
            dates={interval === null ? 'below' : 'none'}
            quick={{ label: 'Periode Expired', texts: labels, active, onPress: setActive }}
          />
          <ReportTable {...{ query, variables, columns, filters }} texts={{ moreFailed: 'Gagal mengambil data' }} />
        </>
      )}
    </ReportPage>
  );
};

export const ExpiredScreen = ({ navigation }: ScreenProps) => <ExpiredBatches {...{ navigation }} wholesale={false} />;
export const ExpiredPbfScreen = ({ navigation }: ScreenProps) => <ExpiredBatches {...{ navigation }} wholesale />;
