import type { Feature } from '@backoffice/server/contract';

type Input = { carimobile?: string; filter?: string; sorting?: string; limit: number; offset: number };
type Row = Record<string, unknown>;

/** Searches, sorts and cuts out the page that is asked for; nothing found is no list at all. */
function pageOf<R extends Row>(rows: R[], { carimobile, filter, sorting, limit, offset }: Input): R[] | null {
  const search = (carimobile ?? filter ?? '').toLowerCase();
  const found = rows.filter((row) => Object.values(row).some((value) => String(value).toLowerCase().includes(search)));
  const [, key = '', direction] = /^(?:\w+\.)?(\w+) (\w+)/.exec(sorting ?? '') ?? [];
  if (key) found.sort((a, b) => String(a[key]).localeCompare(String(b[key]), 'id', { numeric: true }) * (direction === 'DESC' ? -1 : 1));
  const page = found.slice(offset, offset + limit);
  return page.length ? page : null;
}

const many = <R>(count: number, make: (number: number) => R) => Array.from({ length: count }, (_, at) => make(at + 1));

const debts = many(23, (n) => ({
  pemofaktur: `PB-${1000 + n}`,
  supnama: `PT Supplier ${n % 4}`,
  deadline: `2026-02-${10 + (n % 18)}`,
  pemograndtotal: n * 100_000,
  kekurangan: n * 50_000,
}));
const batches = many(12, (n) => ({
  obatnama: `Obat ${n}`,
  sonama: 'Tablet',
  mshnobatch: n % 3 ? `B${n}` : '',
  mshtglexpired: '2025-12-31',
  stokakhir: n,
}));
const shortages = many(18, (n) => ({ obatnama: `Obat ${n}`, obatminstok: 12, stok1: n % 2 ? '-' : n, sonama: 'Strip', sonama1: 'Strip' }));
const visits = many(14, (n) => ({ kuntgl: `2026-01-${10 + n}`, pasnama: `Pasien ${n}`, polnama: 'Umum', doknama: `dr. ${n % 3}` }));

const sellers = many(15, (n) => ({
  obatkode: n === 2 ? '' : `K${n}`,
  obatnama: `Obat ${n}`,
  jmlterjual: n,
  sonama: n === 2 ? '' : 'Strip',
  jmlfaktur: n,
  nominaltotal: n * 1000,
}));

export default {
  routes: { 'POST main/ap-lapobatlaris/get-tmp': () => ({ data: { pertglawal: '2026-10-01', pertglakhir: '2026-10-31' } }) },
  Query: {
    LaporanPembelianObatV2: ({ inputLaporan }) => ({ laporan: pageOf(debts, inputLaporan), totallaporan: { grand_total: 27_600_000 } }),
    LaporanObatTerlaris: ({ inputLaporan }) => ({
      laporan: pageOf(sellers, inputLaporan),
      totallaporan: { total: null, totalfaktur: 120, totalterjual: 120, totalnominal: 120_000 },
    }),
    LaporanKeuanganLabarugiv4: () => ({ data: [{ aknama: 'Penjualan', mutasi: 5000 }], data4: { mutasi: 5000 }, lababersih: 5000 }),
    LaporanHutang: ({ inputLaporan }) => ({ laporan: pageOf(debts, inputLaporan), totallaporan: { kekurangan: 13_800_000 } }),
    LaporanedbatchV2: ({ inputLaporan }) => ({ laporan: pageOf(batches, inputLaporan) }),
    Laporanobathabisbatch: ({ inputLaporan }) => ({ laporan: pageOf(shortages, inputLaporan) }),
    Laporantransaksikunjungan: ({ inputLaporan }) => ({ status: 1, datakunjungan: pageOf(visits, inputLaporan) }),
    Laporankunjungancount: () => ({ status: 1, datacount: visits.length }),
  },
} satisfies Feature;
