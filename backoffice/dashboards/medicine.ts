import type { Books } from '@backoffice/world/books';
import { batchesOf, left, papersOf, shortages, soldItems, type Span, stockOf, stockValue, sumOf } from '@backoffice/world/facts';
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
function lost(books: Books, [from, to]: Span) {
  const items = new Set<number>();
  let total = 0;
  for (const { obatid, cost, moves } of batchesOf(books))
    for (const { at, qty, paper } of moves) {
      if (qty >= 0 || at < from || at > to || books.papers.get(paper)!.kind !== 'count') continue;
      items.add(obatid);
      total -= qty * cost;
    }
  return { count: items.size, total: Math.round(total) };
}

/** The five greatest, in the unit that the shop sells in. */
function ranking(books: Books, amounts: Map<number, number>) {
  return [...amounts]
    .sort(([, one], [, other]) => other - one)
    .slice(0, 5)
    .map(([obatid, base]) => {
      const { obatnama, sold } = books.items.get(obatid)!;
      return { obatnama, jumlah: base / sold.sodhasilkonversi, satuan: sold.sonama };
    });
}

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
  const goods = [...books.items.values()].filter(({ obatjenis }) => obatjenis !== 'JASA');
  const inStock = goods.filter(({ obatid }) => stockOf(books, obatid) > 0).length;
  const [value, old, empty, missing, purchases, sellers] = akses;
  const losses = missing ? spans.map((span) => lost(books, span)) : [];
  return {
    dataNilaiObat: value ? { count: inStock, nilai: stockValue(books) } : null,
    dataObatExpired: old ? { ...expired(books, now), peningkatan: growth(expired(books, before).nilai, expired(books, now).nilai) } : null,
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
