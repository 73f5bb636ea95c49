import { printerBytes } from '#/core/printing/bytes';
import { readStrip, stripText } from '#/core/printing/strip';
import { printShift } from '#/payment/print/printShift';
import { shiftReport, type ShiftTransactions } from '#/payment/print/shiftReport';

jest.useFakeTimers({ now: new Date(2026, 11, 20, 21, 10) });

const outlet = { kl_no_reg: '503/12', kl_alamat: 'Jl. Merdeka 10', kl_kota: 'Bandung', kl_tlp: '022-1234567' };
const figures = {
  nama_lengkap: 'Budi Santoso',
  username: 'Ani',
  shfawal: 500000,
  totaltransaksi: 1150000,
  shfakhir: 1600000,
  catatan: 'Kurang kembalian',
};
const view = { shfbuka: '2026-12-20 07:01:00', shftutup: '2026-12-20 21:05:09', username1: null };

const printed = (transactions?: ShiftTransactions) =>
  stripText(readStrip(printerBytes(printShift('Apotek Sehat', shiftReport(outlet, view, figures, transactions)))))
    .split('\n')
    .map((line) => line.trimEnd());

test('the recap of a shift', () => {
  const lines = printed();
  expect(lines.slice(8, 26)).toEqual([
    'Nama User    : Budi Santoso',
    'Jam Buka     : 20 Dec 2026',
    '               07:01:00',
    'Jam Tutup    : 20 Dec 2026',
    '               21:05:09',
    'Diserahkan   : Ani',
    'Kepada',
    'Saldo Awal   :       500.000,00',
    'Total        :     1.150.000,00',
    'Transaksi',
    'Jumlah Total :     1.650.000,00',
    'Uang di Kasir:     1.600.000,00',
    'Selisih      :       -50.000,00',
    'Catatan      :',
    '--------------------------------',
    'Kurang kembalian',
    '--------------------------------',
    '',
  ]);
  expect(lines[26]).toBe('   Bandung, 20 December 2026');
  // nothing sold: the detailed report is the same
  expect(printed({ datapenjualan: [], dataqris: null })).toEqual(lines);
});

test('the detailed report lists what was sold, paid and returned', () => {
  const lines = printed({
    dataretur: [
      {
        retpjotanggal: '2026-12-20 10:00:00',
        pjnofaktur: 'PJ1',
        pjdnama: 'Vitamin C',
        retdpjototal: 100000,
        retpjodiskon: 10,
        retpjopajak: 11,
      },
    ],
    dataqris: [
      { pjtanggal: '2026-12-20 11:00:00', pjnofaktur: 'PJ2', pasnama: null, grand: 1250000 },
      { pjtanggal: '2026-12-20 12:00:00', pjnofaktur: 'PJ3', pasnama: 'Siti', grand: 5000.5 },
    ],
  });
  expect(lines.slice(26, 49)).toEqual([
    '   TRANSAKSI RETUR PENJUALAN',
    '--------------------------------',
    'Tanggal  Faktur   Obat   Total',
    '--------------------------------',
    '20 Dec  PJ1     Vitamin',
    '2026            C      99.900,00',
    '10:00:00',
    '--------------------------------',
    'GRAND TOTAL           99.900,00',
    '',
    '    TRANSAKSI PENJUALAN QRIS',
    '--------------------------------',
    'Tanggal  Faktur  Pasien  Total',
    '--------------------------------',
    '20 Dec  PJ2         1.250.000,00',
    '2026',
    '11:00:00',
    '20 Dec  PJ3     Siti    5.000,50',
    '2026',
    '12:00:00',
    '--------------------------------',
    'GRAND TOTAL        1.255.000,50',
    '',
  ]);
});
