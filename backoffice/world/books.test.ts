import { BadRequest } from '@backoffice/server/contract';

import type { Books, Line, Paper } from './books';
import { catalogue } from './catalogue';
import {
  always,
  batchesOf,
  cash,
  days,
  drawer,
  left,
  moved,
  movesFor,
  openBills,
  papersOf,
  plus,
  profit,
  stockOf,
  stockValue,
  sumOf,
} from './facts';
import { outlets } from './seeds/outlets';
import { booksOn, seed } from './seeds/year';
import { pay, post, Refused } from './writer';

const today = '2026-12-21';
const items = catalogue();
const sum = (amounts: Iterable<number>) => sumOf(amounts, (amount) => amount);

/** Money, receivables and stock, less debts, that come neither from capital nor from profit. */
function unexplained(books: Books, day = today): number {
  const to = `${day} 23:59:59`;
  const have = sum(cash(books, to).values()) + stockValue(books, to) + sum(openBills(books, to).values());
  const capital = moved(books, ['', to]).get('opening')! + sum(papersOf(books, ['opening']).map(({ total }) => total));
  // to the hundredth; not -0
  return Math.round((have - capital - profit(books, ['', to]).net) * 100) / 100 || 0;
}

test.each(Object.entries(outlets))('%s: whatever day is asked for, what there is comes from capital and profit', (name, outlet) => {
  const books = booksOn(today, name, outlet, items);
  expect([0, 1, 40, 200].map((ago) => unexplained(books, plus(today, -ago)))).toEqual([0, 0, 0, 0]);
  expect(batchesOf(books).every((batch) => left(batch) >= 0)).toBe(true);
});

test('the same day gives the same books; a copy keeps its own', () => {
  const text = (books: Books) =>
    JSON.stringify([books.papers, books.batches, books.payments, books.shifts].map((rows) => [...rows.values()]));
  const first = booksOn(today, 'branch', outlets.branch, items);
  expect(text(seed('branch', outlets.branch, items, today)) === text(first)).toBe(true);
  post(
    first,
    { kind: 'expense', account: 'Galon', state: 'booked', no: 'BK1', at: `${today} 09:00:00`, uid: 1, lines: [], total: 20_000 },
    [{ akid: 1, amount: 20_000, method: 'tunai' }],
  );
  expect(cash(booksOn(today, 'branch', outlets.branch, items)).get(1)! - cash(first).get(1)!).toBe(20_000);
});

describe('the writer', () => {
  let books: Books;
  beforeEach(() => void (books = booksOn(today, 'pharmacy', outlets.pharmacy, items)));
  afterEach(() => expect([unexplained(books), unexplained(books, plus(today, -3))]).toEqual([0, 0]));

  const line = (base: number, more: Partial<Line> = {}): Line => ({
    obatid: 3,
    sodid: 30,
    qty: base,
    base,
    price: 12_500,
    total: base * 12_500,
    ...more,
  });
  const paper = (more: Partial<Paper> & { lines: Line[] }) => ({
    kind: 'sale' as const,
    state: 'booked' as const,
    no: 'X',
    at: `${today} 10:00:00`,
    uid: 1,
    total: sum(more.lines.map(({ total }) => total)),
    ...more,
  });
  const paid = (amount: number) => [{ akid: 1, amount, method: 'tunai' as const }];

  test('goods that are held are gone for others, and come back when the sale is given up', () => {
    const held = post(books, paper({ state: 'held', lines: [line(290)] }));
    expect(() => post(books, paper({ kind: 'sale-return', of: held.id, lines: [line(1)] }))).toThrow('belum terjual');
    expect(() => post(books, paper({ lines: [line(11)] }), paid(137_500))).toThrow(Refused);
    expect(papersOf(books, ['sale'], days(today)).some(({ id }) => id === held.id)).toBe(false);
    post(books, { ...held, state: 'void' }, [], `${today} 10:30:00`);
    expect(stockOf(books, 3, 1)).toBe(300);
    expect(() => post(books, { ...held, state: 'booked' }, paid(held.total))).toThrow('sudah diproses');
  });

  test('a purchase counts once it is verified; a bill gets smaller by what is paid and what goes back', () => {
    const goods = line(50, { price: 9000, total: 450_000, cost: 9000, nobatch: 'N1', expired: '2028-01-31' });
    // the invoice is some days old
    const at = `${plus(today, -5)} 10:00:00`;
    const withTax = { total: 499_500.25, due: plus(today, 30) };
    const waiting = post(books, paper({ kind: 'purchase', state: 'draft', status: 4, at, party: 1, lines: [goods], ...withTax }));
    expect([stockOf(books, 3, 1), openBills(books).get(waiting.id)]).toEqual([300, undefined]);
    const bill = post(books, { ...waiting, state: 'booked' });
    const { id } = bill;
    const { batch } = movesFor(books, bill)[0]!;
    post(books, paper({ kind: 'purchase-return', of: id, lines: [line(10, { total: 90_000, mshid: batch.mshid })] }));
    pay(books, id, paid(100_000)[0]!, `${today} 11:00:00`);
    expect([stockOf(books, 3, 1), openBills(books).get(id)]).toEqual([340, -309_500.25]);
  });

  test('a count that a sale overtook corrects what it found, and not the sale', () => {
    const batch = batchesOf(books, { obatid: 3, gudid: 1 }).find((one) => left(one) > 50)!;
    const seen = left(batch);
    const before = stockOf(books, 3, 1);
    post(books, paper({ lines: [line(5)] }), paid(62_500));
    post(books, paper({ kind: 'count', lines: [line(seen - 2, { seen, mshid: batch.mshid, total: 0 })] }));
    expect(stockOf(books, 3, 1)).toBe(before - 7);
    expect(profit(books, always).goods.get('Selisih Stok Opname')).toBeGreaterThan(0);
  });

  test('a batch that was sold in fractions can be counted down to nothing', () => {
    const sales = [1, 2, 3].map(() => post(books, paper({ lines: [line(0.7)] }), paid(8750)));
    const { batch } = movesFor(books, sales[0]!)[0]!;
    const before = stockOf(books, 3, 1);
    const seen = left(batchesOf(books, { obatid: 3 }).find(({ mshid }) => mshid === batch.mshid)!);
    post(books, paper({ kind: 'count', lines: [line(0, { seen, mshid: batch.mshid })] }));
    expect(stockOf(books, 3, 1)).toBeCloseTo(before - seen);
  });

  test('a phone that sends a sale twice has sold once; nobody takes back more than was sold', () => {
    const sale = post(books, paper({ key: '1/ts', lines: [line(4)] }), paid(50_000));
    expect(post(books, paper({ key: '1/ts', lines: [line(4)] }), paid(50_000))).toBe(sale);
    post(books, paper({ kind: 'sale-return', of: sale.id, lines: [line(3)] }), paid(37_500));
    expect(() => post(books, paper({ kind: 'sale-return', of: sale.id, lines: [line(2)] }), paid(25_000))).toThrow(
      'lebih banyak dari yang terjual',
    );
    expect(stockOf(books, 3, 1)).toBe(299);
  });

  test("a shift's money is the cash that came and went in it", () => {
    const shfid = 1 + books.shifts.size;
    const how = (amount: number, method: 'tunai' | 'kartu' | 'qris') => ({ akid: method === 'tunai' ? 1 : 11, amount, method, shfid });
    const sale = post(books, paper({ lines: [line(10)] }), [how(25_000, 'tunai'), how(100_000, 'kartu')]);
    post(books, paper({ lines: [line(1)] }), [how(12_500, 'qris')]);
    post(books, paper({ kind: 'sale-return', of: sale.id, lines: [line(1)] }), [how(12_500, 'tunai')]);
    const bill = post(books, paper({ lines: [line(4)], due: plus(today, 30) }), [how(10_000, 'tunai')]);
    pay(books, bill.id, how(15_000, 'tunai'), `${today} 12:00:00`);
    expect(drawer(books, shfid)).toMatchObject({ penjualan: 35_000, piutang: 15_000, retur: 12_500, masuk: 0, keluar: 0 });
    expect(openBills(books).get(bill.id)).toBe(25_000);
  });

  test.each<[string, Partial<Paper>, ReturnType<typeof paid>]>([
    ['an unpaid rest without a due date', {}, paid(10)],
    ['a purchase from an order that nobody pays', { kind: 'purchase', of: 1 }, []],
    ['more money than it comes to', {}, paid(99_999)],
    ['money that is no number', {}, paid(NaN)],
    ['an account that nobody has', {}, [{ akid: 99, amount: 12_500, method: 'tunai' }]],
    ['a warehouse that nobody has', { gudid: 9 }, paid(12_500)],
    ['an amount that is no number', { lines: [line(1, { total: NaN })], total: 12_500 }, paid(12_500)],
  ])('%s is nothing that an app may send, and leaves nothing behind', (_, more, money) => {
    const before = [books.papers.size, books.payments.length, stockOf(books, 3)];
    expect(() => post(books, { ...paper({ lines: [line(1)] }), ...more }, money)).toThrow(BadRequest);
    expect([books.papers.size, books.payments.length, stockOf(books, 3)]).toEqual(before);
  });
});
