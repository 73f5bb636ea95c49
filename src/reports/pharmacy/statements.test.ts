import { balanceOf } from './balance';
import { applyPeriod, type ChosenPeriod, type GraphPeriod } from './graphPeriod';

test('a balance sheet adds the profits where they belong, and only group totals to the sum', () => {
  const { assets, equity } = balanceOf({
    aktiva: [
      { urut: 0, akpos: 'Kas' },
      { urut: 1, aknama: 'Kas Besar', mutasi: '900' },
      { urut: 2, akpos: 'Kas', mutasi: 900 },
      { urut: 3, akpos: 'Kas', mutasi: 5 },
      { akpos: 'Kas', mutasi: 5 },
    ],
    kewajibandanmodal: [
      { urut: 1, aknama: 'Modal', mutasi: 500 },
      { urut: 2, akpos: 'Modal', kode2: '310', mutasi: 500 },
      { urut: 1, aknama: 'Laba Distribusi Cabang', akkode: '330001', mutasi: 10 },
      { urut: 1, aknama: 'Laba Distribusi Cabang', mutasi: -10 },
      { urut: 2, akpos: 'Laba', kode2: '330', mutasi: 0 },
    ],
    datalaba: [
      { aktipe: 'K', mutasi: 1 },
      { aktipe: 'K', mutasi: 400 },
      { aktipe: 'D', mutasi: 100 },
    ],
    datalabacabang: [
      { aktipe: 'K', mutasi: 150 },
      { aktipe: 'D', mutasi: 70 },
      { aktipe: 'K', mutasi: 20 },
    ],
  });
  expect(assets.lines.map(({ name, amount }) => `${name} ${amount}`)).toEqual(['Kas 0', 'Kas Besar 900', 'Total Kas 900']);
  expect(equity.lines.map(({ amount }) => amount)).toEqual([500, 500, 310, 90, 400]);
  expect([assets.total, equity.total]).toEqual([900, 900]);
  expect(balanceOf({}).equity).toEqual({ lines: [], total: 0 });
});

const applied: GraphPeriod = {
  cari: '3',
  bulanawal: '1',
  bulanakhir: '12',
  tahunawal: '2025',
  tahunakhir: '2025',
  tglAwal: '',
  tglAkhir: '',
};
const years = (tahunawal: string, tahunakhir: string) => ({ tahunawal, tahunakhir });

test.each<[Partial<ChosenPeriod>, Partial<GraphPeriod> | string]>([
  [
    { ...years('2024', '2025'), bulanawal: '11', bulanakhir: '2' },
    { ...years('2024', '2025'), bulanawal: '11', bulanakhir: '2' },
  ],
  [{ bulanawal: '3', bulanakhir: '2' }, 'bulan dan tahun periode akhir harus lebih besar'],
  [years('2025', '2024'), 'tahun periode akhir harus lebih besar'],
  // months that were chosen before don't matter to whole years
  [{ cari: '2', bulanawal: '3', bulanakhir: '2' }, { cari: '2' }],
  [
    { cari: '4', start: '2024-01-01', end: '2024-12-31' },
    { cari: '4', tglAwal: '01 Jan 2024', tglAkhir: '31 Dec 2024' },
  ],
  [
    { cari: '4', start: '2024-12-31', end: '2024-01-01' },
    { cari: '4', tglAwal: '31 Dec 2024', tglAkhir: '01 Jan 2024' },
  ],
  [{ cari: '4', start: '2024-01-01', end: '2025-01-01' }, 'Jarak tanggal tidak boleh lebih dari 1 tahun'],
])('a graph asked for %p gives %p', (choice, result) => {
  const next = applyPeriod({ ...applied, ...choice }, applied);
  expect(next).toEqual(typeof result === 'string' ? result : expect.objectContaining(result));
});
