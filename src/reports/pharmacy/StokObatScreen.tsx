import { byOffset } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import { type Column, firstPage, type RowOf } from '#/core/report/report';
import { ReportPage } from '#/core/report/ReportPage';
import { ReportSearch } from '#/core/report/ReportSearch';
import { ReportTable, type ReportTexts } from '#/core/report/ReportTable';
import { useReportFilters } from '#/core/report/useReportFilters';
import { useTenant } from '#/core/report/useTenant';
import { useWarehouse, WarehouseBox } from '#/core/report/useWarehouse';
import { graphql } from '#/core/server/graphql';
import { snackError } from '#/core/ui/toast';

const fields = `
  laporan {
    gudnama
    obatnama
    obatkode
    sonama1
    sonama2
    sonama3
    sonama4
    stok1
    stok2
    stok3
    stok4
  }
  totallaporan {
    totalall
  }
`;

const qStok = graphql(`
  query ($input: reqLaporan) {
    stock: LaporanStokObatbatch(inputLaporan: $input) {
      ${fields}
    }
  }
`);

const qStokPbf = graphql(`
  query ($input: reqLaporan) {
    stock: LaporanStokObatPbf(inputLaporan: $input) {
      ${fields}
    }
  }
`);

type Row = RowOf<typeof qStok>;

/** The stock in each unit that the item has, the largest first. */
const inUnits = (row: Row) =>
  ([4, 3, 2, 1] as const)
    .flatMap((level) => (row[`sonama${level}`] == null ? [] : `${row[`stok${level}`] ?? ''} ${row[`sonama${level}`]}`))
    .join('\n');

const columns: Column<Row>[] = [
  { title: 'Gudang', width: 2.25, text: (row) => row.gudnama, sort: 'gudid ASC' },
  { title: 'Kode Obat', width: 2.25, text: (row) => row.obatkode, sort: 'obatkode ASC' },
  { title: 'Nama Obat', width: 2.25, text: (row) => row.obatnama, sort: 'obatnama ASC' },
  { title: 'Stok', width: 2.25, text: inUnits, right: true },
];

const gone = 'Gagal mengambil data stok obat, silakan pindah menu terlebih dahulu';
const noWarehouse = 'Gagal mengambil data gudang dan pengaturan penjualan,\nsilakan pindah menu terlebih dahulu.';

type Props = Pick<ScreenProps, 'navigation'> & {
  query: typeof qStok;
  header: { light?: boolean; customMarginBottom: number };
  texts?: Partial<ReportTexts>;
  onFailed?: () => void;
};

const StockReport = ({ navigation, query, header, texts, onFailed }: Props) => {
  const { tenant } = useTenant();
  const { gudid, warehouse, instead } = useWarehouse(tenant, { failed: noWarehouse, none: noWarehouse });
  const filters = useReportFilters();
  return (
    <ReportPage navigation={navigation} title="Laporan Stok Obat" {...header}>
      <ReportSearch filters={filters} placeholder="Kode Obat / Nama Obat" />
      {instead ?? (
        <>
          <WarehouseBox {...warehouse} />
          <ReportTable
            {...{ query, columns, filters, onFailed }}
            variables={tenant && { input: { ...firstPage(tenant, filters), gudid, custombatch: true } }}
            texts={{ failed: gone, missing: gone, moreFailed: 'Gagal mengambil data stok obat', ...texts }}
            next={byOffset(5)}
          />
        </>
      )}
    </ReportPage>
  );
};

export const StokObatScreen = ({ navigation }: ScreenProps) => (
  <StockReport {...{ navigation }} query={qStok} header={{ light: false, customMarginBottom: 8 }} />
);

export const StokObatPbfScreen = ({ navigation }: ScreenProps) => (
  <StockReport
    {...{ navigation }}
    query={qStokPbf}
    header={{ customMarginBottom: 0 }}
    texts={{ failed: 'Terjadi kesalahan ketika mengambil data!' }}
    onFailed={() => snackError('request failed')}
  />
);
