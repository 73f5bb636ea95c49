import { BadRequest } from '@backoffice/server/contract';

import { type Batch, type Books, type Kind, type Line, type More, type Move, type Paper, type Payment, sign } from './books';
import { openOf, withKey } from './facts';
import type { Item } from './items';

/** Says no, in words for the user; the books are as before. */
export class Refused extends Error {}

/** What an act gives, or its refusal as the app's operations answer it. */
export function orRefusal<Given>(act: () => Given): Given | { status: 0; message: string } {
  try {
    return act();
  } catch (error) {
    if (error instanceof Refused) return { status: 0, message: error.message };
    throw error;
  }
}

/** A number for the next paper of a day: PJ2612210815. */
export const nextNo = (books: Books, name: string, at: string): string =>
  name + at.slice(2, 10).replaceAll('-', '') + String(books.papers.size + 1).padStart(4, '0');

export type Paid = Pick<Payment, 'akid' | 'amount' | 'method' | 'shfid'>;
export type New = Omit<Paper, 'id' | 'gudid' | 'log' | 'worth'> & { id?: number; gudid?: number };

type Open = { papers: Map<number, Readonly<Paper>>; payments: Payment[]; batches: Map<number, readonly Readonly<Batch>[]> };
const open = (books: Books) => books as unknown as Open;
const batchesIn = (books: Books, obatid: number) => books.batches.get(obatid) ?? [];

/**
 * The one way in: a new paper, or with its `id` the next state of a draft or held one. All or nothing: who is refused has changed nothing.
 * `now` is the moment of payments and status, where it isn't the paper's own.
 */
export function post(books: Books, paper: New, paid: Paid[] = [], now = paper.at): Readonly<Paper> {
  const known = paper.id === undefined && paper.key ? withKey(books, paper.key) : undefined;
  if (known) return known;
  const before = paper.id === undefined ? undefined : found(books, paper.id);
  if (before?.state === 'booked' || before?.state === 'void') throw new Refused(`Faktur ${before.no} sudah diproses.`);
  if (paper.gudid !== undefined && !books.warehouses.has(paper.gudid)) throw new BadRequest(`${paper.no}: no warehouse ${paper.gudid}`);
  checkMoney(books, paper, paid);

  const log = logged(before, paper.status, now, paper.uid);
  const next: Paper = { gudid: 1, ...paper, id: paper.id ?? books.papers.size + 1, log, worth: 0 };
  const changes = next.state === 'held' || next.state === 'booked' ? changesOf(books, next) : [];
  next.worth = changes.reduce((sum, { batch, qty }) => sum + qty * batch.cost, 0);
  if (before?.state === 'held') takeBack(books, before);
  for (const change of changes) move(books, change, next);
  open(books).papers.set(next.id, next);
  for (const one of paid) enter(books, next, one, now, false);
  return next;
}

/** A debt is paid, or a part of it; never more than is open. */
export function pay(books: Books, id: number, paid: Paid, at: string, uid?: number): void {
  const paper = found(books, id);
  if (paper.state !== 'booked') throw new BadRequest(`${paper.no} is ${paper.state}: nothing is owed yet`);
  checkAccounts(books, [paid]);
  if (!(paid.amount > 0) || paid.amount > openOf(books, paper) + 0.5)
    throw new BadRequest(`${paper.no}: ${paid.amount} is nothing, or more than what is open`);
  enter(books, { ...paper, uid: uid ?? paper.uid }, paid, at, true);
}

/** The feature's own status goes on, and what else only it knows, also of a booked paper. */
export function mark(books: Books, id: number, { status, more }: { status?: number; more?: Partial<More> }, at: string, uid: number): void {
  const paper = found(books, id);
  const log = logged(paper, status, at, uid);
  open(books).papers.set(id, { ...paper, status: status ?? paper.status, log, more: { ...paper.more, ...more } });
}

function found(books: Books, id: number): Readonly<Paper> {
  const paper = books.papers.get(id);
  if (!paper) throw new BadRequest(`no paper ${id}`);
  return paper;
}

const logged = (paper: Readonly<Paper> | undefined, status: number | undefined, at: string, uid: number): Paper['log'] =>
  status === undefined || status === paper?.status ? paper?.log : [...(paper?.log ?? []), { status, at, uid }];

function checkAccounts({ accounts }: Books, paid: Paid[]): void {
  for (const { akid, amount } of paid)
    if (!accounts.has(akid) || !Number.isFinite(amount)) throw new BadRequest(`${amount} for account ${akid}`);
}

function checkMoney(books: Books, { kind, state, no, total, due, of }: New, paid: Paid[]): void {
  checkAccounts(books, paid);
  const money = paid.reduce((sum, { amount }) => sum + amount, 0);
  if (!(total >= 0)) throw new BadRequest(`${no}: total ${total}`);
  if (paid.length && state !== 'booked') throw new BadRequest(`${no} is ${state}: nothing is paid yet`);
  if (money > total + 0.5) throw new BadRequest(`${no}: ${money} is more than its total ${total}`);
  // a return may just make its bill smaller
  const settles = kind.endsWith('return') && of;
  if (state === 'booked' && sign[kind] && money < total - 0.5 && !due && !settles)
    throw new BadRequest(`${no}: ${total - money} stay open without a due date`);
}

const enter = (books: Books, { id, kind, uid }: Paper, { amount, ...how }: Paid, at: string, later: boolean) =>
  void open(books).payments.push({ id: books.payments.length + 1, paper: id, uid, at, later, amount: sign[kind] * amount, ...how });

/** Base units that a line moves into a batch (+) or out of it (-). */
type Change = { batch: Readonly<Batch>; line: number; qty: number };

function move(books: Books, { batch, line, qty }: Change, { id, at }: Paper): void {
  const all = batchesIn(books, batch.obatid);
  const now = all.find(({ mshid }) => mshid === batch.mshid);
  const next = { ...batch, moves: [...(now?.moves ?? []), { paper: id, line, at, qty }] };
  open(books).batches.set(batch.obatid, now ? all.map((one) => (one === now ? next : one)) : [...all, next]);
}

/** What was set aside is on the shelf again. */
function takeBack(books: Books, { id, lines }: Readonly<Paper>): void {
  for (const { obatid } of lines) {
    const all = batchesIn(books, obatid).map((batch) => ({ ...batch, moves: batch.moves.filter(({ paper }) => paper !== id) }));
    open(books).batches.set(obatid, all);
  }
}

type Step = {
  books: Books;
  paper: Paper;
  line: Line;
  item: Readonly<Item>;
  /** The item's batches, those that this paper brings too. */
  all: readonly Readonly<Batch>[];
  /** What earlier lines of this paper brought into a batch or took out of it, and what that leaves there. */
  moved: (batch: Readonly<Batch>) => number;
  rest: (batch: Readonly<Batch>) => number;
};
type Moved = [batch: Readonly<Batch>, qty: number][];
/** What sums of 0.7 and 5.04 may be off by. */
const trace = 1e-6;

function changesOf(books: Books, paper: Paper): Change[] {
  // by item: an opening has thousands of lines
  const changes = new Map<number, Change[]>();
  for (const [at, line] of paper.lines.entries()) {
    const item = books.items.get(line.obatid);
    if (!item || !(line.base >= 0) || !((line.cost ?? 0) >= 0) || !Number.isFinite(line.total))
      throw new BadRequest(`${paper.no}: no such line: ${JSON.stringify(line)}`);
    if (item.obatjenis === 'JASA') continue;
    const known = batchesIn(books, line.obatid);
    const own = changes.get(line.obatid) ?? [];
    const brought = own.map(({ batch }) => batch).filter((batch) => !known.includes(batch));
    const moved = ({ mshid }: Readonly<Batch>) => own.reduce((sum, { batch, qty }) => (batch.mshid === mshid ? sum + qty : sum), 0);
    // what this paper has set aside is its own
    const rest = (batch: Readonly<Batch>) => batch.moves.reduce((sum, one) => (one.paper === paper.id ? sum : sum + one.qty), moved(batch));
    const step = { books, paper, line, item, moved, rest, all: [...known, ...new Set(brought)] };
    const next = (steps[paper.kind]?.(step) ?? []).flatMap(([batch, qty]) => (qty ? [{ batch, line: at, qty }] : []));
    changes.set(line.obatid, [...own, ...next]);
  }
  return [...changes.values()].flat();
}

const steps: Partial<Record<Kind, (step: Step) => Moved>> = {
  opening: bring,
  purchase: bring,
  sale: sell,
  'sale-return': comeBack,
  'purchase-return': sendBack,
  count: correct,
};

/** Into the batch of the same number, expiry and cost, or a new one. */
function bring({ paper: { gudid }, line, all }: Step): Moved {
  const { obatid, base, nobatch = '', expired = '', cost = 0 } = line;
  const same = all.find((one) => one.gudid === gudid && one.nobatch === nobatch && one.expired === expired && one.cost === cost);
  return [[same ?? { mshid: obatid * 10_000 + all.length + 1, obatid, gudid, nobatch, expired, cost, moves: [] }, base]];
}

/** What expires first goes first, what has expired last. */
function sell({ paper: { gudid, at }, line, item, all, rest }: Step): Moved {
  const turn = ({ expired }: Readonly<Batch>) => (!expired ? '8' : expired < at.slice(0, 10) ? `9${expired}` : expired);
  const shelf = all.filter((batch) => batch.gudid === gudid).sort((one, other) => (turn(one) < turn(other) ? -1 : 1));
  const taken = spread(shelf, line.base, rest) ?? refuse(`Stok ${item.obatnama} tidak mencukupi.`);
  return taken.map(([batch, qty]) => [batch, -qty]);
}

/** Into the batches that the sale took, never more than it took. Goods that are only set aside were never sold. */
function comeBack({ books, paper: { of = 0 }, line, item, all, moved }: Step): Moved {
  const sale = books.papers.get(of);
  if (sale?.kind !== 'sale' || sale.state !== 'booked') refuse(`${item.obatnama} belum terjual.`);
  const ofSale = ({ paper }: Move) =>
    paper === of || (books.papers.get(paper)?.kind === 'sale-return' && books.papers.get(paper)?.of === of);
  const out = (batch: Readonly<Batch>) => -batch.moves.reduce((sum, one) => (ofSale(one) ? sum + one.qty : sum), moved(batch));
  return spread(all, line.base, out) ?? refuse(`${item.obatnama}: lebih banyak dari yang terjual.`);
}

function sendBack({ line, item, all, rest }: Step): Moved {
  const batch = named(all, line, item);
  return rest(batch) < line.base - trace ? refuse(`Stok ${item.obatnama} tidak mencukupi.`) : [[batch, -line.base]];
}

/** The difference is booked, not what was found: a sale in between stays right. */
function correct({ line, item, all, rest }: Step): Moved {
  const batch = named(all, line, item);
  const found = line.base - (line.seen ?? rest(batch));
  return rest(batch) + found < -trace
    ? refuse(`Stok ${item.obatnama} berubah selama penghitungan, silakan hitung ulang.`)
    : [[batch, found]];
}

/** Base units over batches in their order, from each what it has; nothing when that isn't enough. */
function spread(batches: readonly Readonly<Batch>[], wanted: number, has: (batch: Readonly<Batch>) => number): Moved | undefined {
  const taken: Moved = [];
  let open = wanted;
  for (const batch of batches) {
    const qty = Math.min(has(batch), open);
    if (qty > 0) taken.push([batch, qty]);
    if (qty > 0) open -= qty;
  }
  return open > trace ? undefined : taken;
}

const named = (all: readonly Readonly<Batch>[], { mshid }: Line, { obatnama }: Readonly<Item>) =>
  all.find((batch) => batch.mshid === mshid) ?? refuse(`Batch ${obatnama} tidak ditemukan.`);

function refuse(message: string): never {
  throw new Refused(message);
}
