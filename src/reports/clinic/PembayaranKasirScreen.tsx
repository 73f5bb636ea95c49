import { toCurrency } from '#/core/format/money';
import type { ScreenProps } from '#/core/navigation/types';
import type { Column, RowOf } from '#/core/report/report';
import { TotalRow } from '#/core/report/totals';
import { graphql } from '#/core/server/graphql';
import { CountedReport } from '#/reports/CountedReport';

const query = graphql(`
  query ($input: reqLaporan) {
    Laporanpembayarankasir(inputLaporan: $input) {
      status
      datapembayaran {
        pemid
        pemtanggal
        pemnofaktur
        pasnama
        pasrm
        doknama
        total
      }
    }
  }
`);

const count = graphql(`
  query ($input: reqLaporan) {
    Laporanpembayarankasircount(inputLaporan: $input) {
      status
      datacount
    }
  }
`);

const columns: Column<RowOf<typeof query, 'datapembayaran'>>[] = [
  { title: 'No. Faktur', width: 2.25, text: (row) => row.pemnofaktur || '-', sort: 'bayar.pemnofaktur ASC, bayar.pemid ASC', apart: true },
  { title: 'Pasien', width: 2.25, text: (row) => row.pasnama || '-', sort: 'pas.pasnama ASC, bayar.pemid ASC' },
  { title: 'Dokter', width: 2.25, text: (row) => row.doknama || '-', sort: 'dok.doknama ASC, bayar.pemid ASC' },
  {
    title: 'Total',
    width: 2.25,
    text: (row) => (row.total ? toCurrency(row.total, 2) : '0'),
    sort: 'total ASC, bayar.pemid ASC',
    right: true,
  },
];

const texts = {
  failed: 'Gagal mengambil data Laporan Pembayaran Kasir ..',
  missing: 'Gagal mengambil data Laporan Pembayaran Kasir ...',
  refused: 'Tidak ada data untuk ditampilkan ..',
};

export const PembayaranKasirScreen = ({ navigation }: ScreenProps) => (
  <CountedReport
    {...{ navigation, query, count, columns, texts }}
    title="Laporan Pembayaran Kasir"
    placeholder=" No. Faktur / Pasien / Dokter"
    field="datapembayaran"
    period={{ limits: 'told' }}
    total={({ datacount }) => <TotalRow label="Total Pembayaran" value={`Rp ${toCurrency(datacount, 2)}`} />}
  />
);
