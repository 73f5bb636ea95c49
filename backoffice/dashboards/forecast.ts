import type { Books } from '@backoffice/world/books';
import { soldItems, type Span, stockOf, sumOf } from '@backoffice/world/facts';

const share = (part: number, whole: number) => (whole ? (part / whole) * 100 : 0);

/** Class A brings four fifths of the money, B the next 15 percent, C the rest; what never sold is below C. */
function classes(totals: number[]) {
  const all = sumOf(totals, (total) => total);
  let sum = 0;
  return totals.map((total) => {
    const before = share(sum, all);
    sum += total;
    return total <= 0 ? 'Min' : before < 80 ? 'A' : before < 95 ? 'B' : 'C';
  });
}

/** 1 enough for up to three months, 2 more than that, 3 less than a month's need, 4 nothing left of what is asked for. */
const statusOf = (stock: number, monthly: number) =>
  stock <= 0 ? (monthly > 0 ? 4 : 0) : stock > 3 * monthly ? 2 : stock < monthly ? 3 : 1;

export function forecast(books: Books, span: Span, months: number) {
  const sold = soldItems(books, span);
  const rows = [...books.items.values()]
    .filter(({ obatjenis }) => obatjenis !== 'JASA')
    .map((item) => {
      const { base = 0, total = 0, papers = 0 } = sold.get(item.obatid) ?? {};
      const stock = stockOf(books, item.obatid);
      const monthly = base / months;
      const cost = item.sold.hrgbeli / item.sold.sodhasilkonversi;
      const status = statusOf(stock, monthly);
      // what lies there, or what is to be bought
      return { item, base, total, papers, status, worth: cost * (status > 2 ? monthly - stock : stock) };
    })
    .filter(({ total, status }) => total > 0 || status > 0)
    .sort((one, other) => other.total - one.total);
  const grandtotal = sumOf(rows, ({ total }) => total);
  const classOf = classes(rows.map(({ total }) => total));

  const pareto = ['A', 'B', 'C', 'Min'].map((name) => {
    const own = rows.filter((_, at) => classOf[at] === name);
    const amount = sumOf(own, ({ total, worth }) => (name === 'Min' ? worth : total));
    return { [`pareto${name}`]: own.length, [`pa${name}`]: share(own.length, rows.length), [`nominalPareto${name}`]: amount };
  });
  const states = [1, 2, 3, 4].map((status) => {
    const own = rows.filter((row) => row.status === status);
    return {
      [`status${status}`]: own.length,
      [`pStatus${status}`]: share(own.length, rows.length),
      [`pengadaan${status}`]: sumOf(own, ({ worth }) => worth),
    };
  });

  const katlaris = [...new Set(rows.map(({ item }) => item.katonama))]
    .map((nama) => {
      const own = rows.filter(({ item }) => item.katonama === nama);
      const y = sumOf(own, ({ total }) => total);
      const frek = own.reduce((sum, { papers }) => sum + papers, 0);
      return { nama, y, jmlterjual: sumOf(own, ({ base }) => base), frek, persen: share(y, grandtotal) };
    })
    .sort((one, other) => other.y - one.y)
    .slice(0, 10);
  return Object.assign({ countData: rows.length, grandtotal, interval: months, total: rows.length, katlaris }, ...pareto, ...states);
}
