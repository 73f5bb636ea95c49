import { toCurrency } from '#/core/format/money';
import { byOffset } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import { BranchButton } from '#/core/report/BranchButton';
import { type Column, firstPage, type RowOf, type Sorting } from '#/core/report/report';
import { ReportPage } from '#/core/report/ReportPage';
import { ReportSearch } from '#/core/report/ReportSearch';
import { ReportTable } from '#/core/report/ReportTable';
import { useBatch } from '#/core/report/useBatch';
import { useReportFilters } from '#/core/report/useReportFilters';
import { useTenant } from '#/core/report/useTenant';
import { useWarehouse, WarehouseBox, WarehouseButton } from '#/core/report/useWarehouse';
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
        sonama
        mshnobatch
        mshtglexpired
      }
    }
  }
`);

/** `none` are the stocks that leave their cell empty. */
const columnsWith = (
  name: Sorting,
  least: Sorting,
  unit: 'sonama' | 'sonama1' = 'sonama',
  none = ['-', ''],
): Column<RowOf<typeof query>>[] => [
  { title: 'Nama Obat', width: 3.3, text: (row) => row.obatnama, sort: name },
  { title: 'Stok Minimal', width: 3.3, text: (row) => `${toCurrency(row.obatminstok, 2)} ${row[unit] ?? ''}`, sort: least, right: true },
  {
    title: 'Stok Nyata',
    width: 3.3,
    text: (row) => (none.includes(String(row.stok1 ?? '')) ? '' : `${toCurrency(row.stok1, 2)} ${row[unit] ?? ''}`),
    right: true,
  },
];
const byBatch = columnsWith('obatnama ASC', 'obatminstok ASC');
const byItem = columnsWith('obatnama ASC, stok ASC', 'obatminstok ASC, stok ASC, obatnama ASC');

const wholesale = columnsWith('obatnama ASC', 'obatminstok ASC', 'sonama1', ['-', '', '0']);

const menu = { url: '/obathabis', early: true };
const failed = 'Gagal mengambil data gudang';
const moreFailed = 'Gagal mengambil data obat';

export const StokHabisScreen = ({ navigation }: ScreenProps) => {
  const { tenant, branch } = useTenant(menu);
  const { batch, instead: asking } = useBatch({ loading: 'Loading .', failed: 'Gagal mengambil data pengaturan-penjualan ..' });
  const { gudid, warehouse, instead = asking } = useWarehouse(tenant, { all: batch ? 'pergudang' : '', failed });
  const filters = useReportFilters();
  return (
    <ReportPage navigation={navigation} title="Laporan Obat Stok Habis">
      {instead ?? (
        <>
          <BranchButton {...branch} />
          <WarehouseButton {...warehouse} />
          <ReportSearch filters={filters} placeholder="Nama Obat" />
          <ReportTable
            {...{ query, filters }}
            variables={tenant && { input: { ...firstPage(tenant, filters), cari: 4, gudid, custombatch: batch } }}
            columns={batch ? byBatch : byItem}
            texts={{ moreFailed }}
            next={byOffset(5)}
          />
        </>
      )}
    </ReportPage>
  );
};

/** Wholesalers always keep their stock by batch. */
export const StokHabisPbfScreen = ({ navigation }: ScreenProps) => {
  const { tenant, branch } = useTenant(menu);
  const { gudid, warehouse, instead } = useWarehouse(tenant, { all: 'pergudang', failed });
  const filters = useReportFilters();
  return (
    <ReportPage navigation={navigation} title="Laporan Obat Habis">
      {instead ?? (
        <>
          <BranchButton {...branch} />
          <WarehouseBox {...warehouse} />
          <ReportSearch filters={filters} placeholder="Nama Obat" />
          <ReportTable
            {...{ query, filters }}
            variables={tenant && { input: { ...firstPage(tenant, filters), cari: 4, gudid, custombatch: true } }}
            columns={wholesale}
            texts={{ failed: 'Gagal mengambil data.\n Pastikan koneksi internet anda lancar!', moreFailed }}
            next={byOffset(5)}
          />
        </>
      )}
    </ReportPage>
  );
};
