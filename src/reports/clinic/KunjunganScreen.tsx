import type { ScreenProps } from '#/core/navigation/types';
import type { Column, RowOf } from '#/core/report/report';
import { TotalRow } from '#/core/report/totals';
import { graphql } from '#/core/server/graphql';
import { CountedReport } from '#/reports/CountedReport';

const query = graphql(`
  query ($input: reqLaporan) {
    Laporantransaksikunjungan(inputLaporan: $input) {
      status
      datakunjungan {
        kuntgl
        pasnama
        polnama
        doknama
      }
    }
  }
`);

const count = graphql(`
  query ($input: reqLaporan) {
    Laporankunjungancount(inputLaporan: $input) {
      status
      datacount
    }
  }
`);

const columns: Column<RowOf<typeof query, 'datakunjungan'>>[] = [
  { title: 'Tanggal', width: 2.25, text: (row) => row.kuntgl || '-', sort: 'k.kuntgl ASC, pas.pasnama ASC, doknama ASC', apart: true },
  { title: 'Nama', width: 2.25, text: (row) => row.pasnama || '-', sort: 'pas.pasnama ASC, k.kuntgl ASC, doknama ASC' },
  { title: 'Poli', width: 2.25, text: (row) => row.polnama || '-', sort: 'pol.polnama ASC, pas.pasnama ASC, k.kuntgl ASC, doknama ASC' },
  { title: 'Dokter', width: 2.25, text: (row) => row.doknama || '-', sort: 'doknama ASC, pas.pasnama ASC, k.kuntgl ASC' },
];

const texts = { failed: 'Gagal mengambil data Laporan Kunjungan', missing: 'Gagal mengambil data laporan Kunjungan ...', refused: '' };

export const KunjunganScreen = ({ navigation, route }: ScreenProps<{ tglawal?: string }>) => (
  <CountedReport
    {...{ navigation, query, count, columns, texts }}
    title="Laporan Kunjungan Pasien"
    placeholder="No. Rm / Poli / Dokter"
    field="datakunjungan"
    start={route.params?.tglawal}
    period={{ limits: 'told', display: 'spinner' }}
    total={({ datacount }) => <TotalRow label="Total Kunjungan" value={datacount ?? 0} />}
  />
);
