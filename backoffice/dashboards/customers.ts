import type { Books } from '@backoffice/world/books';
import { atCounter, papersOf, type Span } from '@backoffice/world/facts';
import { spanOf } from '@backoffice/world/report';

import { growth } from './medicine';

/** Whole months, the oldest first, ending with that of the day. */
function lastMonths(day: string, count: number): Span[] {
  const [year, month] = day.split('-').map(Number) as [number, number];
  const first = (back: number) => new Date(Date.UTC(year, month - 1 - back, 1)).toISOString().slice(0, 7);
  return Array.from({ length: count }, (_, at) => spanOf({ cari: 3, bulan: first(count - 1 - at) }));
}

/** Who buys ten times a month is loyal, five times potential, less often a prospect. */
function monthOf(books: Books, span: Span, wholesaler: boolean) {
  const sales = papersOf(books, ['sale'], span);
  const bought = new Map<number, number>();
  for (const { party } of sales) if (party) bought.set(party, (bought.get(party) ?? 0) + 1);
  const times = [...bought.values()];
  const known = [...books.customers.values()].filter(({ pastglreg }) => pastglreg <= span[1]);
  const visits = [...books.visits.values()].filter(({ at = '' }) => at >= span[0] && at <= span[1]);
  return {
    LoyalCustomer: times.filter((count) => count >= 10).length,
    PotensialCustomer: times.filter((count) => count >= 5 && count < 10).length,
    ProspekCustomer: times.filter((count) => count < 5).length,
    BelumProspek: known.filter(({ pasid }) => !bought.has(pasid)).length,
    TotalCustomer: known.length,
    DataPasienbaru: known.filter(({ pastglreg }) => pastglreg >= span[0].slice(0, 10)).length,
    // who orders online doesn't come
    DataKunjungan: books.visits.size ? visits.length : sales.filter((paper) => wholesaler || atCounter(paper)).length,
  };
}

type Segment = keyof ReturnType<typeof monthOf>;
const flagOf = (name: Segment) => ({ DataPasienbaru: 1, DataKunjungan: 2 })[name as string] ?? 0;

/** `akses`: three texts, "true" for the segments, the new customers and the visits. */
export function customerFigures(books: Books, today: string, count: number, akses: string[], wholesaler: boolean) {
  const months = lastMonths(today, count + 1).map((span) => monthOf(books, span, wholesaler));
  const points = (name: Segment) =>
    months.slice(1).map((month, at) => ({ y: month[name], persen: growth(months[at]![name], month[name]) }));
  return Object.fromEntries(
    (Object.keys(months[0]!) as Segment[]).map((name) => [name, akses[flagOf(name)] === 'true' ? points(name) : []]),
  );
}
