import type { Books, Paper } from '@backoffice/world/books';
import { papersOf, profit, sumOf } from '@backoffice/world/facts';
import { sevenSpans } from '@backoffice/world/report';

type Channel = NonNullable<Paper['channel']>;

/** What came in by each way of selling, today, this month or this year and in the six before. Ways that an outlet has never sold by have no series. */
export function homeFigures(books: Books, periode: number, today: string) {
  const spans = sevenSpans(periode, today);
  const sales = spans.map((span) => papersOf(books, ['sale'], span));
  const used = new Set(papersOf(books, ['sale']).map(({ channel }) => channel ?? 'till'));
  const series = (...channels: Channel[]) =>
    channels.some((channel) => used.has(channel))
      ? sales.map((papers, at) => {
          const own = papers.filter(({ channel = 'till' }) => channels.includes(channel));
          const item = spans[at]![0].slice(0, { 1: 10, 2: 7, 3: 4 }[periode]);
          return { item, jumfaktur: own.length, grandtotal: sumOf(own, ({ total }) => total) };
        })
      : [];
  // what came back and what else came in count too, as in profit and loss
  const income = (point: ReturnType<typeof series>[number], at: number) => ({
    ...point,
    grandtotal: sumOf(profit(books, spans[at]!).income.values(), (amount) => amount),
  });
  return {
    penjualanUmum: series('till'),
    penjualanPasro: series('online'),
    pembayaranKasir: series('clinic'),
    pendapatanHC: series('homecare'),
    totalPendapatan: series('till', 'online', 'clinic', 'homecare').map(income),
    pesananOnline: series('online'),
  };
}
