import type { ScreenProps } from '#/core/navigation/types';
import type { Column, RowOf } from '#/core/report/report';
import { TotalRow } from '#/core/report/totals';
import { graphql } from '#/core/server/graphql';
import { CountedReport } from '#/reports/CountedReport';

const query = graphql(`
  query ($input: reqLaporan) {
    Laporanregistrasipasien(inputLaporan: $input) {
      status
      dataregistrasi {
        pasrm
        pasnama
        pasalamat
        pastglreg
      }
    }
  }
`);

const count = graphql(`
  query ($input: reqLaporan) {
    Laporanregistrasipasiencount(inputLaporan: $input) {
      status
      datacount
    }
  }
`);

const columns: Column<RowOf<typeof query, 'dataregistrasi'>>[] = [
  { title: 'Tanggal', width: 2.25, text: (row) => row.pastglreg || '-', sort: 'pastglreg ASC' },
  { title: 'No. RM', width: 2.25, text: (row) => row.pasrm || '-', sort: 'pasrm ASC', apart: true },
  { title: 'Pasien', width: 2.25, text: (row) => row.pasnama || '-', sort: 'pasnama ASC' },
  { title: 'Alamat', width: 2.25, text: (row) => row.pasalamat || '-', sort: 'pasalamat ASC' },
];

const texts = {
  failed: 'Gagal mengambil data Laporan Registrasi Pasien ..',
  missing: 'Gagal mengambil data Laporan Registrasi Pasien ...',
};

export const RegistrasiScreen = ({ navigation, route }: ScreenProps<{ tglawal?: string }>) => (
  <CountedReport
    {...{ navigation, query, count, columns, texts }}
    title="Laporan Registrasi Pasien"
    placeholder=" No. RM / Pasien / Alamat"
    field="dataregistrasi"
    start={route.params?.tglawal}
    total={({ datacount }) => <TotalRow label="Total Registrasi" value={datacount ?? 0} />}
  />
);
