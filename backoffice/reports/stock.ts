import { type Handler, need, type Resolver } from '@backoffice/server/contract';
import { part } from '@backoffice/server/world';
import type { Books } from '@backoffice/world/books';
import { batchesOf, days, left, movesFor, papersOf, plus, shortages, soldItems, type Span, sumOf } from '@backoffice/world/facts';
import { itemOf } from '@backoffice/world/items';
import { booksOf } from '@backoffice/world/outlets';
import { inUnits, pageOf, report, spanOf } from '@backoffice/world/report';
import { toCurrency } from '#/core/format/money';

/** The warehouse that is asked for; none stands for all of them. */
const warehouseOf = (gudid?: string) => (gudid && gudid !== 'pergudang' ? Number(gudid) : undefined);

type Shelf = { base: number; worth: number };
/** Base units of each item in each warehouse that has had it, and what they cost. */
function shelves(books: Books, gudid?: string): Map<number, Map<number, Shelf>> {
  const stock = new Map([...books.warehouses.keys()].map((id) => [id, new Map<number, Shelf>()]));
  for (const batch of batchesOf(books, { gudid: warehouseOf(gudid) })) {
    const items = stock.get(batch.gudid)!;
    const { base, worth } = items.get(batch.obatid) ?? { base: 0, worth: 0 };
    items.set(batch.obatid, { base: base + left(batch), worth: worth + left(batch) * batch.cost });
  }
  return stock;
}

const written = (amount: number) => toCurrency(amount, 2);

const stockReport: Resolver = ({ inputLaporan: input }, { world, user }) => {
  const books = booksOf(world, user, input.affid);
  const rows = [...shelves(books, input.gudid)].flatMap(([gudid, items]) =>
    [...items].map(([obatid, { base, worth }]) => {
      const item = itemOf(books, obatid);
      const { obatkode, obatnama } = item;
      return { gudid, gudnama: books.warehouses.get(gudid)!.gudnama, obatkode, obatnama, worth, amounts: inUnits(item, base) };
    }),
  );
  return report(
    pageOf(rows, input, ['obatkode', 'obatnama']),
    (all) => ({ totalall: sumOf(all, ({ worth }) => worth) }),
    ({ amounts }) =>
      Object.fromEntries(Object.entries(amounts).map(([name, value]) => [name, typeof value === 'number' ? written(value) : value])),
  );
};

const expired: Resolver = ({ inputLaporan: input }, { world, user }) => {
  const books = booksOf(world, user, input.affid);
  const { today } = world;
  const [from, to] =
    input.interval === null || input.interval === undefined
      ? spanOf(input)
      : input.interval === 0
        ? ['1', plus(today, -1)]
        : [today, plus(today, input.interval)];
  const rows = batchesOf(books, { gudid: warehouseOf(input.gudid) })
    .filter((batch) => batch.expired >= from.slice(0, 10) && batch.expired <= to && left(batch) > 0)
    .map((batch) => {
      const { obatnama, units } = itemOf(books, batch.obatid);
      const { sonama } = units[0]!;
      return {
        obatnama,
        sonama,
        sonama1: sonama,
        stok: left(batch),
        stokakhir: left(batch),
        mshnobatch: batch.nobatch,
        mshtglexpired: batch.expired,
        pemdoexpired: batch.expired,
      };
    });
  return report(pageOf(rows, input, ['obatnama', 'mshnobatch']), () => null);
};

const soldOut: Resolver = ({ inputLaporan: input }, { world, user }) => {
  const books = booksOf(world, user, input.affid);
  const rows = shortages(books, warehouseOf(input.gudid)).map(({ item: { obatid, obatnama, obatminstok = 0, units }, stock: stok }) => {
    const { sonama } = units[0]!;
    const last = batchesOf(books, { obatid, gudid: warehouseOf(input.gudid) }).at(-1);
    return {
      ...{ obatnama, obatminstok, stok, stok1: stok || '-', obathabis: stok ? 0 : 1, sonama, sonama1: sonama },
      ...{ mshnobatch: last?.nobatch ?? null, mshtglexpired: last?.expired ?? null },
    };
  });
  return report(pageOf(rows, input, ['obatnama']), () => null);
};

const counts: Resolver = ({ inputLaporan: input }, { world, user }) => {
  const books = booksOf(world, user, input.affid);
  const rows = papersOf(books, ['count'], spanOf(input)).flatMap((paper) => {
    const moves = movesFor(books, paper);
    return paper.lines.flatMap(({ obatid, mshid }, at) => {
      const { obatnama, obatjenis } = itemOf(books, obatid);
      if (input.obatjenis && input.obatjenis !== obatjenis) return [];
      const cost = batchesOf(books, { obatid }).find((batch) => batch.mshid === mshid)?.cost ?? 0;
      return [{ obatnama, sopselisih: sumOf(moves, ({ line, qty }) => (line === at ? qty : 0)), sophrgpp: cost }];
    });
  });
  return report(pageOf(rows, input, ['obatnama']), (all) => ({ totalhpp: sumOf(all, (row) => row.sopselisih * row.sophrgpp) }));
};

/** The period of each tenant's last ranking of best sellers. */
const ranked = part<Map<string, Span>>(() => new Map());

const bestSellers: Resolver = ({ inputLaporan: input }, { world, user }) => {
  const books = booksOf(world, user, input.affid);
  const span = spanOf(input);
  if (input.proses === 1) ranked(world).set(input.affid, span);
  const [pertglawal, pertglakhir] = span.map((moment) => moment.slice(0, 10));
  const rows = [...soldItems(books, span)].flatMap(([obatid, { base, papers, total }]) => {
    const { obatkode, obatnama, obatjenis, sold } = itemOf(books, obatid);
    if (obatjenis === 'JASA') return [];
    const jmlterjual = Math.round((base / sold.sodhasilkonversi) * 100) / 100;
    return [{ obatkode, obatnama, jmlterjual, sonama: sold.sonama, jmlfaktur: papers, nominaltotal: total, pertglawal, pertglakhir }];
  });
  rows.sort((one, other) => other.jmlterjual - one.jmlterjual);
  return report(
    pageOf(rows, input, ['obatnama']),
    (all) => ({
      total: all.length,
      totalfaktur: sumOf(all, (row) => row.jmlfaktur),
      totalterjual: sumOf(all, (row) => row.jmlterjual),
      totalnominal: sumOf(all, (row) => row.nominaltotal),
    }),
    (row) => ({ jmlterjual: written(row.jmlterjual) }),
  );
};

/** Until somebody asks for another ranking, there is one of this month. */
export const storedRanking: Handler = ({ body, world }) => {
  need(body, { a: 'filled', reg: 'filled' });
  const { today } = world;
  const [from, to] = ranked(world).get(body.a) ?? days(`${today.slice(0, 8)}01`, today);
  return { data: { pertglawal: from.slice(0, 10), pertglakhir: to.slice(0, 10) } };
};

export const stock: Record<string, Resolver> = {
  LaporanStokObatbatch: stockReport,
  LaporanStokObatPbf: stockReport,
  LaporanedbatchV2: expired,
  Laporanobathabisbatch: soldOut,
  LaporanStokOpnameV2: counts,
  LaporanObatTerlaris: bestSellers,
};
