import type { Batch, Books, Kind, Line, Paper } from './books';
import { left } from './books';

export type Span = readonly [from: string, to: string];
/** From the first moment of a day to the last of another. */
export const days = (from: string, to = from): Span => [`${from} 00:00:00`, `${to} 23:59:59`];
export const always: Span = ['', '9'];
const within = (at: string, [from, to]: Span) => at >= from && at <= to;

export const counts = ({ state }: Readonly<Paper>) => state === 'booked';

/** Papers of some kinds and a time: those that count, or those in other states. */
export const papersOf = (books: Books, kinds: Kind[], span: Span = always, states: Paper['state'][] = ['booked']): Readonly<Paper>[] =>
  [...books.papers.values()].filter((paper) => states.includes(paper.state) && kinds.includes(paper.kind) && within(paper.at, span));

export const batchesOf = (books: Books, { obatid, gudid }: { obatid?: number; gudid?: number } = {}): Readonly<Batch>[] =>
  (obatid === undefined ? [...books.batches.values()].flat() : [...(books.batches.get(obatid) ?? [])]).filter(
    (batch) => gudid === undefined || batch.gudid === gudid,
  );

export const stockOf = (books: Books, obatid: number, gudid?: number): number =>
  batchesOf(books, { obatid, gudid }).reduce((sum, batch) => sum + left(batch), 0);

/** What the goods were worth, at cost, at the end of a day. */
export function stockValue(books: Books, to = '9'): number {
  let sum = 0;
  for (const batches of books.batches.values())
    for (const { cost, moves } of batches) for (const { at, qty } of moves) if (at <= to) sum += qty * cost;
  return sum;
}

/** Cost of what papers of a kind moved in a time: sales give the cost of goods sold, counts what was lost (-) or found (+). */
export function moved(books: Books, span: Span): Map<Kind, number> {
  const sums = new Map<Kind, number>();
  for (const batches of books.batches.values())
    for (const { cost, moves } of batches)
      for (const { at, qty, paper } of moves) {
        if (!within(at, span)) continue;
        const { kind } = books.papers.get(paper)!;
        sums.set(kind, (sums.get(kind) ?? 0) + qty * cost);
      }
  return sums;
}

const sign: Partial<Record<Kind, number>> = {
  sale: 1,
  'sale-return': -1,
  income: 1,
  purchase: -1,
  'purchase-return': 1,
  expense: -1,
  opening: 1,
};

/** What is open on each bill at a moment: others owe it to us (+) or we to them (-). Returns count on the paper they answer. */
export function openBills(books: Books, to = '9'): Map<number, number> {
  const open = new Map<number, number>();
  const add = (id: number, amount: number) => void open.set(id, (open.get(id) ?? 0) + amount);
  const root = (paper: Readonly<Paper>) => (paper.kind.endsWith('return') && paper.of ? paper.of : paper.id);
  for (const paper of books.papers.values())
    if (counts(paper) && paper.at <= to && sign[paper.kind]) add(root(paper), sign[paper.kind]! * paper.total);
  for (const { paper, at, amount } of books.payments)
    if (at <= to && open.has(root(books.papers.get(paper)!))) add(root(books.papers.get(paper)!), -amount);
  for (const [id, amount] of open) if (Math.abs(amount) < 0.5) open.delete(id);
  return open;
}

/** Money on the accounts at a moment. */
export const cash = (books: Books, to = '9'): number => books.payments.reduce((sum, { at, amount }) => (at <= to ? sum + amount : sum), 0);

export type Result = { income: Map<string, number>; goods: Map<string, number>; expenses: Map<string, number>; gross: number; net: number };
const names = { till: 'Penjualan Apotek', online: 'Penjualan Online', clinic: 'Pemeriksaan Klinik', homecare: 'Home Care' };
const total = (rows: Map<string, number>) => [...rows.values()].reduce((sum, amount) => sum + amount, 0);

/** Profit and loss of a time. */
export function profit(books: Books, span: Span): Result {
  const [income, goods, expenses] = [new Map<string, number>(), new Map<string, number>(), new Map<string, number>()];
  const add = (rows: Map<string, number>, name: string, amount: number) => amount && rows.set(name, (rows.get(name) ?? 0) + amount);
  const cost = moved(books, span);
  let bought = 0;
  for (const paper of papersOf(books, ['sale', 'sale-return', 'income', 'expense', 'purchase', 'purchase-return'], span)) {
    if (paper.kind === 'sale') add(income, names[paper.channel ?? 'till'], paper.total);
    else if (paper.kind === 'sale-return') add(income, 'Retur Penjualan', -paper.total);
    else if (paper.kind === 'income') add(income, paper.account ?? 'Pendapatan Lain', paper.total);
    else if (paper.kind === 'expense') add(expenses, paper.account ?? 'Biaya Lain', paper.total);
    else bought += paper.kind === 'purchase' ? paper.total : -paper.total;
  }
  // what a purchase costs beyond its goods
  add(expenses, 'Biaya Pembelian', Math.round(bought - (cost.get('purchase') ?? 0) - (cost.get('purchase-return') ?? 0)));
  add(goods, 'HPP Penjualan Obat', -(cost.get('sale') ?? 0) - (cost.get('sale-return') ?? 0));
  add(goods, 'Selisih Stok Opname', -(cost.get('count') ?? 0));
  const gross = total(income) - total(goods);
  return { income, goods, expenses, gross, net: gross - total(expenses) };
}

/** Sold base units, invoices and money per item. */
export function soldItems(books: Books, span: Span): Map<number, { base: number; papers: number; total: number }> {
  const sold = new Map<number, { base: number; papers: number; total: number }>();
  for (const { lines } of papersOf(books, ['sale'], span)) {
    const seen = new Set<number>();
    for (const { obatid, base, total: amount } of lines as Line[]) {
      const row = sold.get(obatid) ?? { base: 0, papers: 0, total: 0 };
      row.base += base;
      row.total += amount;
      if (!seen.has(obatid)) row.papers++;
      seen.add(obatid);
      sold.set(obatid, row);
    }
  }
  return sold;
}

/** What came in and went out during a shift. QRIS money never reaches the drawer. */
export function drawer(books: Books, shfid: number) {
  const totals = { penjualan: 0, piutang: 0, retur: 0, masuk: 0, keluar: 0 };
  for (const one of books.payments) {
    if (one.shfid !== shfid || one.method === 'qris') continue;
    const { kind } = books.papers.get(one.paper)!;
    if (kind === 'sale') totals[one.later ? 'piutang' : 'penjualan'] += one.amount;
    else if (kind === 'sale-return') totals.retur -= one.amount;
    else totals[one.amount > 0 ? 'masuk' : 'keluar'] += Math.abs(one.amount);
  }
  return totals;
}
