import type { ScreenProps } from '#/core/navigation/types';
import type { Column, RowOf } from '#/core/report/report';
import { TotalRow } from '#/core/report/totals';
import { graphql } from '#/core/server/graphql';
import { CountedReport } from '#/reports/CountedReport';

const query = graphql(`
  query ($input: reqLaporan) {
    KlLapjanjidokter(inputLaporan: $input) {
      status
      datalap {
        jantanggal
        pasnama
        doknama
        janketerangan
      }
    }
  }
`);

const count = graphql(`
  query ($input: reqLaporan) {
    KlLapjanjidoktercount(inputLaporan: $input) {
      status
      datacount
    }
  }
`);

const columns: Column<RowOf<typeof query, 'datalap'>>[] = [
  { title: 'Tanggal', width: 2.25, text: (row) => row.jantanggal || '-', sort: 'jan.jantanggal ASC, janid ASC', apart: true },
  { title: 'Pasien', width: 2.25, text: (row) => row.pasnama || '-', sort: ['pas.pasnama ASC, janid ASC', 'pas.pasnama DESC'] },
  { title: 'Dokter', width: 2.25, text: (row) => row.doknama || '-', sort: 'dok.doknama ASC, janid ASC' },
  { title: 'Keterangan', width: 2.25, text: (row) => row.janketerangan || '-', sort: 'jan.janketerangan ASC, janid ASC' },
];

const texts = {
  failed: 'Gagal mengambil data Laporan Janji Dengan Dokter ..',
  missing: 'Gagal mengambil data Laporan Janji Dengan Dokter ...',
};

export const JanjiDokterScreen = ({ navigation }: ScreenProps) => (
  <CountedReport
    {...{ navigation, query, count, columns, texts }}
    title="Laporan Janji Dokter"
    placeholder=" Dokter / Pasien / Keterangan"
    field="datalap"
    period={{ display: 'spinner' }}
    total={({ datacount }) => <TotalRow label="Total Janji" value={datacount ?? 0} />}
  />
);
