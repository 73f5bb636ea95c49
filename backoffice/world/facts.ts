import { type Batch, type Books, type Kind, type Paper, sign } from './books';
import type { Item } from './items';

/** The day so many days later, or earlier. */
export const plus = (day: string, count: number): string => new Date(Date.parse(day) + count * 86_400_000).toISOString().slice(0, 10);

/** Both ends included. */
export type Span = readonly [from: string, to: string];
/** From the first moment of a day to the last of another. */
export const days = (from: string, to = from): Span => [`${from} 00:00:00`, `${to} 23:59:59`];
export const always: Span = ['', '9'];
const within = (at: string, span: Span) => at >= span[0] && at <= span[1];

export const sumOf = <Row>(rows: Iterable<Row>, amount: (row: Row) => number): number => {
  let sum = 0;
  for (const row of rows) sum += amount(row);
  return Math.round(sum * 100) / 100;
};

/** Papers of some kinds and a time: those that count, or those in other states. */
export const papersOf = (books: Books, kinds: Kind[], span: Span = always, states: Paper['state'][] = ['booked']): Readonly<Paper>[] =>
  [...books.papers.values()].filter((paper) => states.includes(paper.state) && kinds.includes(paper.kind) && within(paper.at, span));

/** When a paper with a status came in; it may count from later on: an order is sold once it is handed over. */
export const cameAt = ({ log, at }: Readonly<Paper>): string => log?.[0]?.at ?? at;

/** The paper that a request has made before. */
export const withKey = (books: Books, key: string): Readonly<Paper> | undefined =>
  [...books.papers.values()].find((paper) => paper.key === key);

/** What is left of a batch, now or at a moment. */
export const left = ({ moves }: Readonly<Batch>, to = '9'): number => {
  let sum = 0;
  for (const { qty, at } of moves) if (at <= to) sum += qty;
  return Math.round(sum * 1e6) / 1e6;
};

export const batchesOf = (books: Books, { obatid, gudid }: { obatid?: number; gudid?: number } = {}): Readonly<Batch>[] =>
  (obatid === undefined ? [...books.batches.values()].flat() : [...(books.batches.get(obatid) ?? [])]).filter(
    (batch) => gudid === undefined || batch.gudid === gudid,
  );

/** What can be sold now, in one warehouse or in all of them. */
export const stockOf = (books: Books, obatid: number, gudid?: number): number =>
  (books.batches.get(obatid) ?? []).reduce((sum, batch) => (gudid === undefined || batch.gudid === gudid ? sum + left(batch) : sum), 0);

/** The same for every item that has ever been there. */
export const stocks = (books: Books, gudid?: number): Map<number, number> =>
  new Map([...books.batches.keys()].map((obatid) => [obatid, stockOf(books, obatid, gudid)]));

/** What has gone down to its minimum, with what is left of it, in one warehouse or in all of them. */
export function shortages(books: Books, gudid?: number): { item: Readonly<Item>; stock: number }[] {
  const stock = stocks(books, gudid);
  return [...books.items.values()]
    .filter(({ obatjenis, obatid, obatminstok = 0 }) => obatjenis !== 'JASA' && (stock.get(obatid) ?? 0) <= obatminstok)
    .map((item) => ({ item, stock: stock.get(item.obatid) ?? 0 }));
}

/** Sold over the counter: neither online nor for a visit, which have reports of their own. */
export const atCounter = ({ channel = 'till' }: Pick<Paper, 'channel'>): boolean => channel === 'till';

/** What a paper moved, batch by batch. */
export const movesFor = (books: Books, { id, lines }: Readonly<Paper>): { batch: Readonly<Batch>; line: number; qty: number }[] =>
  [...new Set(lines.map(({ obatid }) => obatid))]
    .flatMap((obatid) => books.batches.get(obatid) ?? [])
    .flatMap((batch) => batch.moves.filter(({ paper }) => paper === id).map(({ line, qty }) => ({ batch, line, qty })));

/** At cost, the goods that came (+) and went (-) with papers of each kind. Sales give the cost of goods sold, counts what was lost or found. */
export function moved(books: Books, span: Span): Map<Kind, number> {
  const sums = new Map<Kind, number>();
  // goods that are set aside are still ours
  for (const { kind, state, at, worth } of books.papers.values())
    if (worth && state === 'booked' && within(at, span)) sums.set(kind, (sums.get(kind) ?? 0) + worth);
  return sums;
}

/** What the goods were worth, at cost, at a moment. */
export const stockValue = (books: Books, to = '9'): number => sumOf(moved(books, ['', to]).values(), (value) => value);

/** Money on each account at a moment. */
export function cash(books: Books, to = '9'): Map<number, number> {
  const money = new Map([...books.accounts.keys()].map((akid) => [akid, 0]));
  for (const { at, akid, amount } of books.payments) if (at <= to) money.set(akid, (money.get(akid) ?? 0) + amount);
  return money;
}

/** A return counts on the paper that it answers. */
const billOf = ({ id, kind, of }: Readonly<Paper>) => (of && (kind === 'sale-return' || kind === 'purchase-return') ? of : id);

/** What is open on each bill at a moment: others owe it to us (+) or we to them (-). */
export function openBills(books: Books, to = '9'): Map<number, number> {
  // lists by paper: nearly all bills are paid, and never get into the map
  const bills: number[] = [];
  const open = new Float64Array(books.papers.size + 1);
  for (const paper of books.papers.values()) {
    const { id, kind, state, at, total } = paper;
    const bill = (bills[id] = billOf(paper));
    if (state === 'booked' && at <= to) open[bill]! += sign[kind] * total;
  }
  for (const { paper, at, amount } of books.payments) if (at <= to) open[bills[paper]!]! -= amount;
  const found = new Map<number, number>();
  open.forEach((amount, id) => void (Math.abs(amount) >= 0.5 && found.set(id, amount)));
  return found;
}

/** What is still to be paid of one bill. */
export function openOf(books: Books, { id, kind, total }: Readonly<Paper>): number {
  const bill = [id];
  let open = total;
  // what answers it came later
  for (let later = id + 1; later <= books.papers.size; later++) {
    const one = books.papers.get(later)!;
    if (one.of !== id || one.state !== 'booked' || billOf(one) !== id) continue;
    bill.push(later);
    open -= one.total;
  }
  for (const { paper, amount } of books.payments) if (bill.includes(paper)) open -= sign[kind] * amount;
  return open;
}

export type Result = { income: Map<string, number>; goods: Map<string, number>; expenses: Map<string, number>; gross: number; net: number };
const results: Kind[] = ['sale', 'sale-return', 'income', 'expense', 'purchase', 'purchase-return', 'count'];
const names = { till: 'Penjualan Apotek', online: 'Penjualan Online', clinic: 'Pemeriksaan Klinik', homecare: 'Home Care' };

/** Profit and loss of a time, account by account. */
export function profit(books: Books, span: Span): Result {
  const [income, goods, expenses] = [new Map<string, number>(), new Map<string, number>(), new Map<string, number>()];
  const add = (rows: Map<string, number>, name: string, amount: number) => amount && rows.set(name, (rows.get(name) ?? 0) + amount);
  const total = (rows: Map<string, number>) => sumOf(rows.values(), (amount) => amount);
  // what sales took from the shelves, what counts didn't find, what purchases cost beyond their goods
  let [sold, lost, fees] = [0, 0, 0];
  for (const { kind, channel = 'till', account, total, worth } of papersOf(books, results, span)) {
    if (kind === 'sale') add(income, names[channel], total);
    else if (kind === 'sale-return') add(income, 'Retur Penjualan', -total);
    else if (kind === 'income') add(income, account ?? 'Pendapatan Lain', total);
    else if (kind === 'expense') add(expenses, account ?? 'Biaya Lain', total);
    else if (kind === 'count') lost -= worth;
    else fees -= sign[kind] * total + worth;
    if (kind === 'sale' || kind === 'sale-return') sold -= worth;
  }
  add(expenses, 'Biaya Pembelian', Math.round(fees * 100) / 100);
  add(goods, 'HPP Penjualan Obat', sold);
  add(goods, 'Selisih Stok Opname', lost);
  const gross = total(income) - total(goods);
  return { income, goods, expenses, gross, net: gross - total(expenses) };
}

/** Sold base units, invoices and money per item. */
export function soldItems(books: Books, span: Span): Map<number, { base: number; papers: number; total: number }> {
  const sold = new Map<number, { base: number; papers: number; total: number }>();
  for (const { lines } of papersOf(books, ['sale'], span)) {
    for (const line of lines) {
      const { obatid, base, total } = line;
      const row = sold.get(obatid) ?? { base: 0, papers: 0, total: 0 };
      row.base += base;
      row.total += total;
      if (lines.find((one) => one.obatid === obatid) === line) row.papers++;
      sold.set(obatid, row);
    }
  }
  return sold;
}

/** The cash that came in and went out during a shift, the clinic's bills apart. */
export function drawer(books: Books, shfid: number) {
  const totals = { penjualan: 0, piutang: 0, retur: 0, klinik: { penjualan: 0, piutang: 0, retur: 0 }, masuk: 0, keluar: 0 };
  for (const { paper, shfid: shift, method, amount, later } of books.payments) {
    if (shift !== shfid || method !== 'tunai') continue;
    const { kind, channel } = books.papers.get(paper)!;
    const trade = atCounter({ channel }) ? totals : totals.klinik;
    if (kind === 'sale') trade[later ? 'piutang' : 'penjualan'] += amount;
    else if (kind === 'sale-return') trade.retur -= amount;
    else totals[amount > 0 ? 'masuk' : 'keluar'] += Math.abs(amount);
  }
  return totals;
}
