import { toCurrency } from '#/core/format/money';
import type { ScreenProps } from '#/core/navigation/types';
import type { Column, RowOf } from '#/core/report/report';
import { TotalRow } from '#/core/report/totals';
import { graphql } from '#/core/server/graphql';
import { CountedReport } from '#/reports/CountedReport';

const query = graphql(`
  query ($input: reqLaporan) {
    KlLaptagihanjaminan(inputLaporan: $input) {
      status
      datalap {
        pemnofaktur
        pasnama
        pemnojaminan
        pemtunai
        katnama
      }
    }
  }
`);

const count = graphql(`
  query ($input: reqLaporan) {
    KlLaptagihanjaminancount(inputLaporan: $input) {
      status
      datacount
    }
  }
`);

const columns: Column<RowOf<typeof query, 'datalap'>>[] = [
  { title: 'No. Faktur', width: 2.25, text: (row) => row.pemnofaktur || '-', sort: 'pem.pemnofaktur ASC, pem.pemid ASC', apart: true },
  { title: 'Pasien', width: 2.25, text: (row) => row.pasnama || '-', sort: 'pas.pasnama ASC, pem.pemid ASC' },
  {
    title: 'Jaminan',
    width: 2.25,
    text: (row) => `${row.pemnojaminan || '-'} / ${row.katnama || '-'}`,
    sort: 'kat.katnama ASC, pem.pemid ASC',
  },
  {
    title: 'Total',
    width: 2.25,
    text: (row) => (row.pemtunai ? toCurrency(row.pemtunai, 2) : '-'),
    sort: 'pemtunai ASC, pem.pemid ASC',
    right: true,
  },
];

const texts = {
  failed: 'Gagal mengambil data Laporan Tagihan Jaminan ..',
  missing: 'Gagal mengambil data Laporan Tagihan Jaminan ...',
  moreFailed: 'Gagal mengambil data tagihan jaminan',
};

export const TagihanJaminanScreen = ({ navigation }: ScreenProps) => (
  <CountedReport
    {...{ navigation, query, count, columns, texts }}
    title="Laporan Tagihan Jaminan"
    placeholder=" No. Faktur / pasien / Jaminan"
    field="datalap"
    period={{ display: 'spinner' }}
    total={({ datacount }) => <TotalRow label="Total Biaya" value={`Rp ${toCurrency(datacount, 2)}`} />}
  />
);
