import { BadRequest } from '@backoffice/server/contract';

import { days, type Span } from './facts';
import type { Item } from './items';

const english = 'JanFebMarAprMayJunJulAugSepOctNovDec';
const indonesian = 'JanFebMarAprMeiJunJulAgtSepOktNovDes';
const lastDay = (month: string) => new Date(Date.UTC(Number(month.slice(0, 4)), Number(month.slice(5, 7)), 0)).toISOString().slice(0, 10);

/** '5 Jan 2025', '05 Jan 2025' and '2025-01-05' are one day, 'Mei 2025' and '2025-05' one month. */
export function dayOf(text: string): string {
  const [, day, name = '', year] = /^(?:(\d\d?) )?([A-Z][a-z]{2}) (\d{4})$/.exec(text) ?? [];
  if (!year) {
    if (!/^\d{4}-\d\d(-\d\d)?/.test(text)) throw new BadRequest(`"${text}" is no day`);
    return text.slice(0, 10);
  }
  // August has two short names
  const month = name === 'Ags' ? 8 : Math.max(english.indexOf(name), indonesian.indexOf(name)) / 3 + 1;
  if (!Number.isInteger(month)) throw new BadRequest(`"${text}" is no day`);
  return [year, String(month).padStart(2, '0'), ...(day ? [day.padStart(2, '0')] : [])].join('-');
}

export type Asked = {
  cari?: number | string;
  tanggalawal?: string;
  tanggalakhir?: string;
  tglAwal?: string;
  tglAkhir?: string;
  bulan?: string;
  tahun?: string;
  carimobile?: string;
  filter?: string;
  sorting?: string | null;
  limit?: number;
  offset?: number | string;
};

/** The time that a report is asked for: by days, by month (cari 3) or by year (cari 2); clinic and shift reports name their ends otherwise. */
export function spanOf({ cari, tanggalawal, tanggalakhir, tglAwal, tglAkhir, bulan, tahun }: Asked): Span {
  if (String(cari) === '3' && bulan) return days(`${dayOf(bulan)}-01`, lastDay(dayOf(bulan)));
  if (String(cari) === '2' && tahun) return days(`${tahun}-01-01`, `${tahun}-12-31`);
  if (tglAwal && tglAkhir) return tglAwal.length > 10 ? [tglAwal, tglAkhir] : days(tglAwal, tglAkhir);
  if (!tanggalawal || !tanggalakhir) throw new BadRequest('a report needs its period');
  return days(dayOf(tanggalawal), dayOf(tanggalakhir));
}

/** Today, this month or this year (1, 2, 3), up to now, and the six before, the oldest first. */
export function sevenSpans(periode: number, today: string): Span[] {
  const until = (from: string, to: string) => days(from, to < today ? to : today);
  return Array.from({ length: 7 }, (_, at) => {
    const back = 6 - at;
    const [year, month, day] = today.split('-').map(Number) as [number, number, number];
    if (periode === 1) return days(new Date(Date.UTC(year, month - 1, day - back)).toISOString().slice(0, 10));
    const first = periode === 2 ? new Date(Date.UTC(year, month - 1 - back, 1)).toISOString().slice(0, 7) : String(year - back);
    return periode === 2 ? until(`${first}-01`, lastDay(first)) : until(`${first}-01-01`, `${first}-12-31`);
  });
}

/** Rows in the order of the app's sort text: 'a.shfbuka DESC', 'pas.pasnama ASC, janid ASC'. Only fields that the rows have. */
export function sorted<Row extends object>(rows: Row[], sorting?: string | null): Row[] {
  if (!sorting || !rows.length) return rows;
  const keys = sorting.split(',').map((part) => {
    const [, key = '', way = ''] = /^\s*(?:\w+\.)?(\w+) (ASC|DESC)\s*$/i.exec(part) ?? [];
    if (!(key in rows[0]!)) throw new BadRequest(`can't sort by "${part}"`);
    return [key as keyof Row, way.toUpperCase() === 'DESC' ? -1 : 1] as const;
  });
  return [...rows].sort((one, other) => {
    for (const [key, way] of keys) {
      const [a, b] = [one[key] ?? '', other[key] ?? ''];
      if (a !== b) return (typeof a === 'string' ? a.localeCompare(String(b)) : a < b ? -1 : 1) * way;
    }
    return 0;
  });
}

/** What the search text leaves over, and the page of it. Totals are taken over `all`. */
export function pageOf<Row extends object>(
  rows: Row[],
  { carimobile, filter, sorting, limit = 10, offset = 0 }: Asked,
  search: (keyof Row)[],
): { all: Row[]; page: Row[] } {
  const word = (carimobile ?? filter ?? '').trim().toLowerCase();
  const all = sorted(
    word
      ? rows.filter((row) =>
          search.some((key) =>
            String(row[key] ?? '')
              .toLowerCase()
              .includes(word),
          ),
        )
      : rows,
    sorting,
  );
  return { all, page: all.slice(Number(offset), Number(offset) + limit) };
}

/** The answer of most report queries: null when nothing fits. `shown` writes out what the app shows as it comes. */
export const report = <Row, Totals>(
  { all, page }: { all: Row[]; page: Row[] },
  totals: (all: Row[]) => Totals,
  shown: (row: Row) => object = () => ({}),
) => ({
  laporan: all.length ? page.map((row) => ({ ...row, ...shown(row) })) : null,
  totallaporan: totals(all),
});

/** Stock in each of an item's units, as stok1 (the smallest) and sonama1 upwards. Stock reports give all of it in every unit; counts share it out: 2 boxes, 3 strips, 5 tablets. */
export function inUnits({ units }: Item, base: number, shared = false): Record<string, number | string> {
  const fields: Record<string, number | string> = {};
  let rest = base;
  for (let at = units.length - 1; at >= 0; at--) {
    const { sonama, sodhasilkonversi } = units[at]!;
    const amount = shared && at ? Math.floor(rest / sodhasilkonversi) : (shared ? rest : base) / sodhasilkonversi;
    if (shared) rest -= amount * sodhasilkonversi;
    Object.assign(fields, { [`sonama${at + 1}`]: sonama, [`stok${at + 1}`]: Math.round(amount * 100) / 100 });
  }
  return fields;
}
