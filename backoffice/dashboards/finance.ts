import type { Books, Paper } from '@backoffice/world/books';
import { cash, openBills, profit, type Span, stockValue, sumOf } from '@backoffice/world/facts';
import { sevenSpans } from '@backoffice/world/report';

const isClinic = ({ channel }: Readonly<Paper>) => channel === 'clinic';
const money = (books: Books, to: string) => sumOf(cash(books, to).values(), (amount) => amount);

/** What others owe us (+) or we owe them (-) at the end of a time; `due`: only what should be paid by then. */
function bills(books: Books, [, to]: Span, sign: 1 | -1, { due = false, of = (_: Readonly<Paper>): boolean => true } = {}) {
  const open = [...openBills(books, to)].flatMap(([id, amount]) => {
    const paper = books.papers.get(id)!;
    const counts = amount * sign > 0 && of(paper) && (!due || (paper.due !== undefined && paper.due <= to.slice(0, 10)));
    return counts ? [{ paper, amount: amount * sign }] : [];
  });
  const first = open.map(({ paper }) => paper.at.slice(0, 10)).sort()[0] ?? '';
  return { y: sumOf(open, ({ amount }) => amount), jmlfaktur: open.length, first };
}

const owedToSuppliers = { due: true, of: ({ kind }: Readonly<Paper>) => kind === 'purchase' };
const owedToPharmacy = { due: true, of: (paper: Readonly<Paper>) => paper.kind === 'sale' && !isClinic(paper) };
const owedToClinic = { due: true, of: isClinic };
const total = (accounts: Map<string, number>) => sumOf(accounts.values(), (amount) => amount);

/** The series in the order of the app's nine cards. */
const series = {
  // what its branches have earned is the head office's
  dataAset: (books: Books, span: Span, branches: Books[]) => ({
    y:
      money(books, span[1]) +
      stockValue(books, span[1]) +
      bills(books, span, 1).y +
      sumOf(branches, (branch) => profit(branch, ['', span[1]]).net),
  }),
  dataCash: (books: Books, span: Span) => ({ y: money(books, span[1]) }),
  dataPasiva: (books: Books, span: Span) => ({ y: bills(books, span, -1).y }),
  dataPendapatan: (books: Books, span: Span) => ({ y: total(profit(books, span).income) }),
  dataPengeluaran: (books: Books, span: Span) => ({ y: total(profit(books, span).expenses) }),
  dataLabarugi: (books: Books, span: Span) => ({ y: profit(books, span).net }),
  dataHutang: (books: Books, span: Span) => bills(books, span, -1, owedToSuppliers),
  dataPiutang: (books: Books, span: Span) => bills(books, span, 1, owedToPharmacy),
  dataPiutangKlinik: (books: Books, span: Span) => bills(books, span, 1, owedToClinic),
};

/** `akses`: a text for each series, "true" for those that are asked for. */
export function financeFigures(books: Books, periode: number, today: string, akses: string[], branches: Books[]) {
  const spans = sevenSpans(periode, today);
  const now = spans.at(-1)!;
  return {
    data: Object.fromEntries(
      Object.entries(series).map(([name, point], at) => [
        name,
        akses[at] === 'true' ? spans.map((span) => point(books, span, branches)) : [],
      ]),
    ),
    tanggal: {
      awalFakturHutang: series.dataHutang(books, now).first,
      awalFakturPiutang: series.dataPiutang(books, now).first,
      awalFakturPiutangKlinik: series.dataPiutangKlinik(books, now).first,
    },
  };
}
