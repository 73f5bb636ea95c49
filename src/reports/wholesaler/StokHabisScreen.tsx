import { toCurrency } from '#/core/format/money';
import { byOffset } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import { BranchButton } from '#/core/report/BranchButton';
import { type Column, firstPage, type RowOf } from '#/core/report/report';
import { ReportPage } from '#/core/report/ReportPage';
import { ReportSearch } from '#/core/report/ReportSearch';
import { ReportTable } from '#/core/report/ReportTable';
import { useReportFilters } from '#/core/report/useReportFilters';
import { useTenant } from '#/core/report/useTenant';
import { useWarehouse, WarehouseBox } from '#/core/report/useWarehouse';
import { graphql } from '#/core/server/graphql';

const query = graphql(`
  query ($input: reqLaporan) {
    Laporanobathabisbatch(inputLaporan: $input) {
      laporan {
        obatnama
        obatminstok
        obathabis
        stok1
        sonama1
        mshnobatch
        mshtglexpired
      }
    }
  }
`);

const none = ['-', '', '0'];

const columns: Column<RowOf<typeof query>>[] = [
  { title: 'Nama Obat', width: 3.3, text: (row) => row.obatnama, sort: 'obatnama ASC' },
  {
    title: 'Stok Minimal',
    width: 3.3,
    text: (row) => `${toCurrency(row.obatminstok, 2)} ${row.sonama1}`,
    sort: 'obatminstok ASC',
    right: true,
  },
  {
    title: 'Stok Nyata',
    width: 3.3,
    text: ({ stok1, sonama1 }) => (none.includes(String(stok1 ?? '')) ? '' : `${toCurrency(stok1, 2)} ${sonama1}`),
    right: true,
  },
];

const texts = { failed: 'Gagal mengambil data.\n Pastikan koneksi internet anda lancar!', moreFailed: 'Gagal mengambil data obat' };

export const StokHabisScreen = ({ navigation }: ScreenProps) => {
  const { tenant, branch } = useTenant({ url: '/obathabis', early: true });
  const { gudid, warehouse, instead } = useWarehouse(tenant, { all: 'pergudang', once: true, failed: 'Gagal mengambil data gudang' });
  const filters = useReportFilters();
  const variables = tenant && { input: { ...firstPage(tenant, filters), cari: 4, gudid, custombatch: true } };
  return (
    <ReportPage navigation={navigation} title="Laporan Obat Habis">
      {instead ?? (
        <>
          <BranchButton {...branch} />
          <WarehouseBox {...warehouse} />
          <ReportSearch filters={filters} placeholder="Nama Obat" />
          <ReportTable {...{ query, variables, columns, filters, texts }} next={byOffset(5)} />
        </>
      )}
    </ReportPage>
  );
};
