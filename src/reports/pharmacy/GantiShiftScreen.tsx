import { useState } from 'react';

import { toCurrency } from '#/core/format/money';
import { readAmount } from '#/core/format/numbers';
import type { ScreenProps } from '#/core/navigation/types';
import type { Column, RowOf } from '#/core/report/report';
import { TotalRow } from '#/core/report/totals';
import { graphql } from '#/core/server/graphql';
import { CountedReport } from '#/reports/CountedReport';

const query = graphql(`
  query ($input: reqLaporan) {
    LaporanGantishift(inputLaporan: $input) {
      status
      datalap {
        shfbuka
        shftutup
        username
        shfakhir
      }
    }
  }
`);

const count = graphql(`
  query ($input: reqLaporan) {
    LaporanGantishiftcount(inputLaporan: $input) {
      status
      datacount
    }
  }
`);

const columns: Column<RowOf<typeof query, 'datalap'>>[] = [
  { title: 'Buka Shift', width: 2, text: (row) => row.shfbuka || '-', sort: 'a.shfbuka ASC', apart: true },
  { title: 'Tutup Shift', width: 2, text: (row) => row.shftutup || '-', sort: 'a.shftutup ASC' },
  { title: 'Kasir', width: 2, text: (row) => row.username || '-', sort: 'b.username ASC' },
  {
    title: 'Saldo Kasir',
    width: 2,
    text: (row) => (readAmount(row.shfakhir) ? toCurrency(row.shfakhir, 2) : '-'),
    sort: 'a.shfakhir ASC',
    right: true,
  },
];

const texts = {
  failed: 'Gagal mengambil data Laporan Pergantian Shift ..',
  missing: 'Gagal mengambil data Laporan Pergantian Shift ...',
  refused: 'Tidak ada data untuk ditampilkan..',
  moreFailed: 'Gagal mengambil data ganti shift',
};

export const GantiShiftScreen = ({ navigation }: ScreenProps) => {
  const [opened] = useState(() => new Date());
  return (
    <CountedReport
      {...{ navigation, query, count, columns, texts }}
      title="Laporan Pergantian Shift"
      placeholder=" Kasir"
      field="datalap"
      start={opened}
      end={opened}
      period={{ mode: 'datetime', display: 'spinner' }}
      further={20}
      total={({ datacount }) => <TotalRow label="Total Saldo Kasir" value={toCurrency(datacount, 2)} />}
    />
  );
};
