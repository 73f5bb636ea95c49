import type { Books } from '@backoffice/world/books';
import { batchesOf, left, movesFor, papersOf, shortages, soldItems, type Span, stocks, stockValue, sumOf } from '@backoffice/world/facts';
import { sevenSpans } from '@backoffice/world/report';

/** In percent of what was there before. */
export const growth = (before: number, now: number): number => (before ? ((now - before) / before) * 100 : now ? 100 : 0);

/** Where the reports behind the figures look first. */
const mainWarehouse = (books: Books) => [...books.warehouses.values()].find(({ guddefault }) => guddefault)?.gudid;

/** What had passed its date and still lay on the shelves at the end of a time. */
function expired(books: Books, [, to]: Span) {
  const batches = batchesOf(books, { gudid: mainWarehouse(books) }).filter(
    (batch) => batch.expired && batch.expired < to.slice(0, 10) && left(batch, to) > 0,
  );
  return { count: new Set(batches.map(({ obatid }) => obatid)).size, nilai: sumOf(batches, (batch) => left(batch, to) * batch.cost) };
}

/** What counts didn't find, at cost. */
function lost(books: Books, span: Span) {
  const missing = papersOf(books, ['count'], span)
    .flatMap((count) => movesFor(books, count))
    .filter(({ qty }) => qty < 0);
  return {
    count: new Set(missing.map(({ batch }) => batch.obatid)).size,
    total: sumOf(missing, ({ batch, qty }) => -qty * batch.cost),
  };
}

/** The five greatest, in the unit that the shop sells in. */
const ranking = (books: Books, amounts: Map<number, number>) =>
  [...amounts]
    .map(([obatid, base]) => {
      const { obatnama, sold } = books.items.get(obatid)!;
      return { obatnama, jumlah: base / sold.sodhasilkonversi, satuan: sold.sonama };
    })
    .sort((one, other) => other.jumlah - one.jumlah)
    .slice(0, 5);

function bought(books: Books, span: Span): Map<number, number> {
  const amounts = new Map<number, number>();
  for (const { lines } of papersOf(books, ['purchase'], span))
    for (const { obatid, base } of lines) amounts.set(obatid, (amounts.get(obatid) ?? 0) + base);
  return amounts;
}

/** `akses`: stock value, expired, out of stock, lost, bought, best sellers. What isn't asked for stays out. */
export function medicineFigures(books: Books, periode: number, today: string, akses: boolean[]) {
  const spans = sevenSpans(periode, today);
  const [before, now] = spans.slice(-2) as [Span, Span];
  const [value, old, empty, missing, purchases, sellers] = akses;
  const losses = missing ? spans.map((span) => lost(books, span)) : [];
  const [wasOld, isOld] = old ? [expired(books, before), expired(books, now)] : [];
  return {
    dataNilaiObat: value ? { count: [...stocks(books).values()].filter((base) => base > 0).length, nilai: stockValue(books) } : null,
    dataObatExpired: wasOld && isOld ? { ...isOld, peningkatan: growth(wasOld.nilai, isOld.nilai) } : null,
    dataObatStokHabis: empty ? { count: shortages(books, mainWarehouse(books)).length } : null,
    dataObatStokHilang: missing
      ? { count: losses[6]!.count, peningkatan: growth(losses[5]!.total, losses[6]!.total), statistik: losses }
      : null,
    dataPengadaanObatTerbanyak: purchases
      ? {
          ranking: ranking(books, bought(books, now)),
          statistik: spans.map((span) => ({ total: sumOf(papersOf(books, ['purchase'], span), ({ total }) => total) })),
        }
      : null,
    dataObatTerlaris: sellers
      ? ranking(
          books,
          new Map(
            [...soldItems(books, now)]
              .filter(([obatid]) => books.items.get(obatid)!.obatjenis !== 'JASA')
              .map(([obatid, { base }]) => [obatid, base]),
          ),
        )
      : null,
  };
}
