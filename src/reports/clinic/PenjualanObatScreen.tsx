import { toCurrency } from '#/core/format/money';
import type { ScreenProps } from '#/core/navigation/types';
import type { Column, RowOf } from '#/core/report/report';
import { ReportPage } from '#/core/report/ReportPage';
import { TotalRow } from '#/core/report/totals';
import { useBatch } from '#/core/report/useBatch';
import { graphql } from '#/core/server/graphql';
import { CountedReport } from '#/reports/CountedReport';

const query = graphql(`
  query ($input: reqLaporan) {
    KlLappenjualanobat2(inputLaporan: $input) {
      status
      datalap {
        pemnofaktur
        pasnama
        doknama
        total
      }
    }
  }
`);

const count = graphql(`
  query ($input: reqLaporan) {
    KlLappenjualanobatcount2(inputLaporan: $input) {
      status
      datacount
    }
  }
`);

const columns: Column<RowOf<typeof query, 'datalap'>>[] = [
  { title: 'No. Faktur', width: 2.25, text: (row) => row.pemnofaktur || '-', sort: 'bayar.pemnofaktur ASC, bayar.pemid ASC', apart: true },
  { title: 'Pasien', width: 2.25, text: (row) => row.pasnama || '-', sort: 'pas.pasnama ASC, bayar.pemid ASC, bayar.pemnofaktur ASC' },
  {
    title: 'Dokter',
    width: 2.25,
    text: (row) => row.doknama || '-',
    sort: 'dok.doknama ASC, pas.pasnama ASC, bayar.pemid ASC, bayar.pemnofaktur ASC',
  },
  {
    title: 'Total',
    width: 2.25,
    text: (row) => (row.total ? toCurrency(row.total, 2) : '-'),
    sort: 'total ASC, bayar.pemid ASC, bayar.pemnofaktur ASC',
    right: true,
  },
];

const texts = {
  failed: 'Gagal mengambil data Laporan Penjualan Obat ..',
  missing: 'Gagal mengambil data Laporan Penjualan Obat ...',
  moreFailed: 'Gagal mendapatkan data penjualan',
};
const title = 'Laporan Penjualan Obat Klinik';

export const PenjualanObatScreen = ({ navigation }: ScreenProps) => {
  const { batch, instead } = useBatch({ loading: 'Loading ....', failed: 'Gagal mengambil data custom penjualan' });
  if (instead) return <ReportPage {...{ navigation, title }}>{instead}</ReportPage>;
  return (
    <CountedReport
      {...{ navigation, title, query, count, columns, texts }}
      placeholder=" No. Faktur / Pasien / Dokter"
      field="datalap"
      period={{ display: 'spinner' }}
      also={{ custombatch: batch }}
      total={({ datacount }) => <TotalRow label="Total Pembayaran" value={`Rp ${toCurrency(datacount, 2)}`} />}
    />
  );
};
