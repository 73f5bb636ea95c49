import { toCurrency } from '#/core/format/money';
import { readAmount, readNumber } from '#/core/format/numbers';
import type { ScreenProps } from '#/core/navigation/types';
import type { Column, RowOf } from '#/core/report/report';
import { TotalRow } from '#/core/report/totals';
import { graphql } from '#/core/server/graphql';
import { CountedReport } from '#/reports/CountedReport';

const query = graphql(`
  query ($input: reqLaporan) {
    KlLappendapatanpetugasmedis(inputLaporan: $input) {
      status
      datalap {
        doknama
        pemnofaktur
        bianama
        dpemfeedoktertext
        dpemretfeedoktertext
      }
    }
  }
`);

const count = graphql(`
  query ($input: reqLaporan) {
    KlLappendapatanpetugasmediscount(inputLaporan: $input) {
      status
      datacount
      datacountmin
    }
  }
`);

type Row = RowOf<typeof query, 'datalap'>;

/** What is left of a fee. Nothing given back counts as 0, what can't be read leaves no amount to show. */
function feeOf({ dpemfeedoktertext: fee, dpemretfeedoktertext: back }: Row): string {
  return fee ? toCurrency(readNumber(fee) - readNumber(back || 0), 2) : '-';
}

const columns: Column<RowOf<typeof query, 'datalap'>>[] = [
  { title: 'Dokter', width: 2.25, text: (row) => row.doknama || '-', sort: 'c.doknama ASC, c.doknama ASC' },
  { title: 'No. Faktur', width: 2.25, text: (row) => row.pemnofaktur || '-', sort: 'b.pemnofaktur ASC, c.doknama ASC' },
  { title: 'Pemeriksaan', width: 2.25, text: (row) => row.bianama || '-', sort: 'e.bianama ASC, c.doknama ASC' },
  { title: 'Fee Dokter', width: 2.25, text: feeOf, sort: 'a.dpemfeedoktertext ASC, c.doknama ASC', right: true },
];

const texts = {
  failed: 'Gagal mengambil data Laporan Pendapatan Petugas Medis ..',
  missing: 'Gagal mengambil data Laporan Pendapatan Petugas Medis ...',
};

export const PendapatanPetugasScreen = ({ navigation }: ScreenProps) => (
  <CountedReport
    {...{ navigation, query, count, columns, texts }}
    title="Laporan Pendapatan Petugas Medis"
    placeholder=" Dokter / No. Faktur / Pemeriksaan "
    field="datalap"
    period={{ display: 'spinner' }}
    total={({ datacount, datacountmin }) => (
      <TotalRow label="Total Pendapatan Dokter" value={`Rp ${toCurrency(readAmount(datacount) - readAmount(datacountmin), 2)}`} />
    )}
  />
);
