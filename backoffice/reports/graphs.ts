import type { Resolver } from '@backoffice/server/contract';
import { menuRights } from '@backoffice/sign-in/menus';
import type { Kind, Paper } from '@backoffice/world/books';
import { atCounter, days, papersOf, soldItems, type Span } from '@backoffice/world/facts';
import { itemOf } from '@backoffice/world/items';
import { booksOf } from '@backoffice/world/outlets';
import { dayOf } from '@backoffice/world/report';
import { getBulanSingkat } from '#/core/format/dates';

type Input = Record<'affid' | 'supid' | 'cari' | 'tglAwal' | 'tglAkhir' | 'bulanawal' | 'bulanakhir' | 'tahunawal' | 'tahunakhir', string>;

/** By year (2), by month (3), or between two dates in any order. */
function spanFor({ cari, tglAwal, tglAkhir, bulanawal, bulanakhir, tahunawal, tahunakhir }: Input): Span {
  if (cari === '2') return days(`${tahunawal}-01-01`, `${tahunakhir}-12-31`);
  if (cari === '3') return days(`${tahunawal}-${bulanawal.padStart(2, '0')}-01`, `${tahunakhir}-${bulanakhir.padStart(2, '0')}-31`);
  const [from, to] = [dayOf(tglAwal), dayOf(tglAkhir)].sort();
  return days(from!, to);
}

/** How much of a moment names a year, a month or a day. */
const precision: Record<string, number> = { 2: 4, 3: 7, 4: 10 };

const sumsOf =
  (kind: Kind, fits: (paper: Readonly<Paper>) => boolean = () => true): Resolver =>
  ({ inputGrafik: input }: { inputGrafik: Input }, { world, user }) => {
    const sums = new Map<string, number>();
    for (const { at, party, total } of papersOf(booksOf(world, user, input.affid), [kind], spanFor(input)).filter(fits)) {
      if (input.supid && Number(input.supid) !== party) continue;
      const time = at.slice(0, precision[input.cari]);
      sums.set(time, (sums.get(time) ?? 0) + total);
    }
    const Items = [...sums].sort().map(([time, total]) => {
      const [thn, month = '', tgl = ''] = time.split('-');
      return { total, thn, bln: getBulanSingkat(month), tgl };
    });
    return { gak: false, Items: Items.length ? Items : null };
  };

export const graphs: Record<string, Resolver> = {
  MenuGroupUser: ({ inputMenuGroup }) => menuRights(inputMenuGroup),
  GrafikSuplier: ({ inputGrafik }, { world, user }) => [...booksOf(world, user, inputGrafik.affid).suppliers.values()],
  GrafikTahun: ({ affid }, { world, user }) => {
    const books = booksOf(world, user, affid);
    const yearsOf = (kind: Kind) => [...new Set(papersOf(books, [kind]).map(({ at }) => at.slice(0, 4)))].sort().map((thn) => ({ thn }));
    return { gak: false, tahunpembelian: yearsOf('purchase'), tahunpenjualan: yearsOf('sale') };
  },
  GrafikPembelian2: sumsOf('purchase'),
  GrafikPenjualan2: sumsOf('sale', atCounter),
  GrafikTerlaris2: ({ inputGrafik }, { world, user }) => {
    const books = booksOf(world, user, inputGrafik.affid);
    const Items = [...soldItems(books, spanFor(inputGrafik))]
      .map(([obatid, { base }]) => {
        const { obatnama, obatjenis, sold } = itemOf(books, obatid);
        return { obatid, obatjenis, nama: obatnama, satuan: sold.sonama, total: base / sold.sodhasilkonversi };
      })
      .filter(({ obatjenis }) => obatjenis !== 'JASA')
      .sort((one, other) => other.total - one.total)
      .slice(0, 10);
    return { gak: false, Items: Items.length ? Items : null };
  },
};
