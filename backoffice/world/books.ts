import { BadRequest } from '@backoffice/server/contract';

import type { Item } from './items';

/** Days are 'YYYY-MM-DD', moments 'YYYY-MM-DD HH:mm:ss': they compare as text. Rows are read-only: a change puts a new row in the place of the old one. */
type Rows<Row> = Map<number, Readonly<Row>>;

/** Goods of one number, expiry and cost in one warehouse. What is left is the sum of its moves. */
export type Batch = {
  mshid: number;
  obatid: number;
  gudid: number;
  nobatch: string;
  expired: string;
  cost: number;
  moves: readonly Move[];
};
/** Base units that a line of a paper brought (+) or took (-). */
export type Move = { readonly paper: number; readonly line: number; readonly at: string; readonly qty: number };

export type Kind = keyof typeof sign;
/** Which way money goes with a paper: in (+) or out (-). */
const sign = {
  opening: 1,
  sale: 1,
  'sale-return': -1,
  income: 1,
  transfer: 1,
  purchase: -1,
  'purchase-return': 1,
  expense: -1,
  count: 0,
  order: 0,
} as const;

export type Line = {
  obatid: number;
  /** In the unit it was sold, bought or counted in. */
  sodid: number;
  qty: number;
  /** In base units. A bonus is a line of its own that costs nothing. */
  base: number;
  price: number;
  total: number;
  /** Goods that come in: number, expiry, cost of a base unit. A count and a purchase return name the batch itself. */
  nobatch?: string;
  expired?: string;
  cost?: number;
  mshid?: number;
  /** A count: what the books said when it was taken; `base` is what was found. */
  seen?: number;
  /** What the doctor gets of a service. */
  fee?: number;
};

/** Features tell here what only they know about a paper: declare module '@backoffice/world/books' { interface More { courier?: string } } */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface More {}

export type Paper = {
  id: number;
  kind: Kind;
  /** draft: nothing has happened yet. held: the goods are set aside. booked: it counts, and never changes again. void: given up. */
  state: 'draft' | 'held' | 'booked' | 'void';
  /** Where a sale came from. */
  channel?: 'till' | 'online' | 'clinic' | 'homecare';
  /** The account of an income or expense. */
  account?: string;
  no: string;
  /** The same key is the same paper, however often a phone sends it. */
  key?: string;
  at: string;
  uid: number;
  gudid: number;
  /** Customer or supplier. */
  party?: number;
  dokid?: number;
  visit?: number;
  /** The paper that this one answers: a return its sale or purchase, a purchase its order. */
  of?: number;
  due?: string;
  lines: readonly Line[];
  /** What is to be paid: the lines with discounts, tax, fees and rounding. */
  total: number;
  /** Who pays for the patient: an insurance and its number. */
  guarantor?: { katnama: string; number: string };
  note?: string;
  /** The feature's own status code, and how it came there. */
  status?: number;
  log?: readonly { status: number; at: string; uid: number }[];
  more?: More;
};

/** Money in (+) or out (-) of an account. */
export type Payment = {
  id: number;
  paper: number;
  at: string;
  akid: number;
  amount: number;
  method: 'tunai' | 'kartu' | 'qris' | 'transfer';
  shfid?: number;
  uid: number;
  /** Not with the paper itself: a debt is paid. */ later: boolean;
};
export type Paid = { akid: number; amount: number; method: Payment['method']; shfid?: number };

export type Warehouse = { gudid: number; gudkode: string; gudnama: string; guddefault: number };
export type Supplier = { supid: number; supkode: string; supnama: string; supalamat: string; supkota: string; suptelp: string };
export type Customer = {
  pasid: number;
  pasrm: string;
  pasnama: string;
  pasalamat: string;
  pastelp: string;
  pasjk: string;
  pastgllahir: string;
  pastglreg: string;
  active: boolean;
};
export type Doctor = { dokid: number; doknama: string; dokspesialis: string };
export type Account = { akid: number; aknama: string; group: 'kas' | 'bank' | 'dompi' | 'tikro' };
export type Shift = {
  shfid: number;
  shfkode: string;
  uid: number;
  shfbuka: string;
  shftutup: string | null;
  shfawal: number;
  shfakhir: number;
  shfnote: string;
  shfuid: number | null;
  shfuser: string | null;
};
/** An appointment is a visit that hasn't begun. */
export type Visit = {
  kunid: number;
  kunnomer: string;
  appointed?: string;
  at?: string;
  pasid: number;
  dokid: number;
  polid: number;
  status: 'booked' | 'waiting' | 'served' | 'done' | 'missed';
  note: string;
  icd?: string;
};

export class Books {
  items: Rows<Item> = new Map();
  warehouses: Rows<Warehouse> = new Map();
  suppliers: Rows<Supplier> = new Map();
  customers: Rows<Customer> = new Map();
  doctors: Rows<Doctor> = new Map();
  accounts: Rows<Account> = new Map();
  shifts: Rows<Shift> = new Map();
  visits: Rows<Visit> = new Map();
  // only the writer changes these
  readonly papers: ReadonlyMap<number, Readonly<Paper>> = new Map();
  readonly payments: readonly Readonly<Payment>[] = [];
  /** By item. */
  readonly batches: ReadonlyMap<number, readonly Readonly<Batch>[]> = new Map();

  /** The same books once more: neither sees what the other writes. */
  copy(): Books {
    const copy = new Books();
    for (const [name, value] of Object.entries(this))
      Object.assign(copy, { [name]: value instanceof Map ? new Map(value) : Array.isArray(value) ? value.slice() : value });
    for (const [obatid, batches] of copy.batches)
      open(copy).batches.set(
        obatid,
        batches.map((batch) => ({ ...batch, moves: batch.moves.slice() })),
      );
    return copy;
  }
}

type Open = { papers: Map<number, Readonly<Paper>>; payments: Payment[]; batches: Map<number, readonly Readonly<Batch>[]> };
const open = (books: Books) => books as unknown as Open;

/** Says no, in words for the user; the books are as before. */
export class Refused extends Error {}

/** What is left of a batch, now or at a moment. */
export const left = ({ moves }: Readonly<Batch>, to = '9'): number => {
  let sum = 0;
  for (const { qty, at } of moves) if (at <= to) sum += qty;
  return Math.round(sum * 1e6) / 1e6;
};

type New = Omit<Paper, 'id' | 'gudid'> & { id?: number; gudid?: number };
type Change = { batch: Readonly<Batch>; line: number; qty: number };

/** The one way in. Without an id a new paper; with one, the draft or held paper goes on. All or nothing: who is refused has changed nothing. */
export function post(books: Books, paper: New, paid: Paid[] = [], now = paper.at): Readonly<Paper> {
  const known = paper.key && [...books.papers.values()].find(({ key }) => key === paper.key);
  if (known && paper.id === undefined) return known;
  const before = paper.id === undefined ? undefined : books.papers.get(paper.id);
  if (paper.id !== undefined && !before) throw new BadRequest(`no paper ${paper.id}`);
  if (before?.state === 'booked' || before?.state === 'void') throw new Refused(`Faktur ${before.no} sudah diproses.`);
  const money = paid.reduce((sum, { amount }) => sum + amount, 0);
  if (!(paper.total >= 0)) throw new BadRequest(`${paper.no}: total ${paper.total}`);
  if (paid.length && paper.state !== 'booked') throw new BadRequest(`${paper.no} is ${paper.state}: nothing is paid yet`);
  if (paper.kind !== 'transfer' && money > paper.total + 0.5)
    throw new BadRequest(`${paper.no}: ${money} is more than its total ${paper.total}`);
  if (paper.state === 'booked' && sign[paper.kind] && money < paper.total - 0.5 && !paper.due && !paper.of)
    throw new BadRequest(`${paper.no}: ${paper.total - money} stay open without a due date`);

  const held = before?.state === 'held';
  const kept: Paper = {
    ...paper,
    id: paper.id ?? books.papers.size + 1,
    gudid: paper.gudid ?? 1,
    lines: held ? before.lines : paper.lines,
  };
  const changes =
    kept.state === 'void' && held
      ? movesFor(books, kept.id).map((one) => ({ ...one, qty: -one.qty }))
      : held || kept.state === 'draft' || kept.state === 'void'
        ? []
        : movesOf(books, kept, now);
  for (const change of changes) write(books, change, kept.id, now);
  open(books).papers.set(kept.id, kept);
  for (const one of paid) enter(books, kept, one, now, false);
  return kept;
}

/** The feature's own status goes on, and what else only it knows, also of a booked paper. */
export function mark(books: Books, id: number, { status, more }: { status?: number; more?: Partial<More> }, at: string, uid: number): void {
  const paper = books.papers.get(id);
  if (!paper) throw new BadRequest(`no paper ${id}`);
  const log = status === undefined || status === paper.status ? paper.log : [...(paper.log ?? []), { status, at, uid }];
  open(books).papers.set(id, { ...paper, status: status ?? paper.status, log, more: { ...paper.more, ...more } });
}

/** What is still to be paid of a bill, less what went back. */
export function openOf(books: Books, { id, kind, total }: Readonly<Paper>): number {
  let rest = total;
  if (!kind.endsWith('return'))
    books.papers.forEach((one) => one.of === id && one.state === 'booked' && one.kind.endsWith('return') && (rest -= openOf(books, one)));
  for (const one of books.payments) if (one.paper === id) rest -= Math.abs(one.amount);
  return rest;
}

/** A debt is paid, or a part of it; never more than is open. */
export function pay(books: Books, id: number, paid: Paid, at: string, uid?: number): void {
  const paper = books.papers.get(id);
  if (paper?.state !== 'booked') throw new BadRequest(`no open bill ${id}`);
  if (paid.amount > openOf(books, paper) + 0.5) throw new BadRequest(`${paper.no}: ${paid.amount} is more than what is open`);
  enter(books, uid === undefined ? paper : { ...paper, uid }, paid, at, true);
}

function enter(books: Books, { id, kind, uid }: Paper, { amount, ...how }: Paid, at: string, later: boolean): void {
  open(books).payments.push({ id: books.payments.length + 1, paper: id, uid, at, later, amount: sign[kind] * amount, ...how });
}

/** What a paper moved, batch by batch. */
export function movesFor(books: Books, id: number): Change[] {
  const { lines = [] } = books.papers.get(id) ?? {};
  return [...new Set(lines.map(({ obatid }) => obatid))].flatMap((obatid) =>
    (books.batches.get(obatid) ?? []).flatMap((batch) =>
      batch.moves.filter(({ paper }) => paper === id).map(({ line, qty }) => ({ batch, line, qty })),
    ),
  );
}

function movesOf(books: Books, paper: Paper, now: string): Change[] {
  const changes: Change[] = [];
  const taken = new Map<number, number>();
  const rest = (batch: Readonly<Batch>) => left(batch) + (taken.get(batch.mshid) ?? 0);
  const note = (batch: Readonly<Batch>, line: number, qty: number) => {
    if (!qty) return;
    taken.set(batch.mshid, (taken.get(batch.mshid) ?? 0) + qty);
    changes.push({ batch, line, qty });
  };
  for (const [at, line] of paper.lines.entries()) {
    const item = books.items.get(line.obatid);
    if (!item || !(line.base >= 0)) throw new BadRequest(`${paper.no}: item ${line.obatid}, ${line.base} base units`);
    if (item.obatjenis === 'JASA') continue;
    const here = (books.batches.get(line.obatid) ?? []).filter((batch) => batch.gudid === paper.gudid);
    const named = () => here.find(({ mshid }) => mshid === line.mshid) ?? refuse(`Batch ${item.obatnama} tidak ditemukan.`);
    if (paper.kind === 'opening' || paper.kind === 'purchase') note(batchFor(books, paper, line), at, line.base);
    else if (paper.kind === 'count') {
      const batch = named();
      if (rest(batch) + line.base - (line.seen ?? 0) < 0)
        throw new Refused(`Stok ${item.obatnama} berubah selama penghitungan, silakan hitung ulang.`);
      note(batch, at, line.base - (line.seen ?? 0));
    } else if (paper.kind === 'purchase-return') {
      const batch = named();
      if (rest(batch) < line.base) throw new Refused(`Stok ${item.obatnama} tidak mencukupi.`);
      note(batch, at, -line.base);
    } else if (paper.kind === 'sale') {
      let wanted = line.base;
      // expired goods go last
      const order = (batch: Readonly<Batch>) => (batch.expired < now ? `9${batch.expired}` : batch.expired);
      for (const batch of here.sort((one, other) => (order(one) < order(other) ? -1 : 1))) {
        const taking = Math.min(rest(batch), wanted);
        if (taking <= 0) continue;
        note(batch, at, -taking);
        wanted -= taking;
        if (wanted <= 1e-6) break;
      }
      if (wanted > 1e-6) throw new Refused(`Stok ${item.obatnama} tidak mencukupi.`);
    } else if (paper.kind === 'sale-return') {
      const back = [...books.papers.values()].filter((one) => one.kind === 'sale-return' && one.of === paper.of);
      const sold = [paper.of ?? 0, ...back.map(({ id }) => id)]
        .flatMap((id) => movesFor(books, id))
        .filter(({ batch }) => batch.obatid === line.obatid);
      let wanted = line.base;
      for (const { batch } of sold) {
        const out =
          -sold.filter((one) => one.batch === batch).reduce((sum, { qty }) => sum + qty, 0) -
          changes.filter((one) => one.batch === batch).reduce((sum, { qty }) => sum + qty, 0);
        const taking = Math.min(out, wanted);
        if (taking <= 0) continue;
        note(batch, at, taking);
        wanted -= taking;
      }
      if (wanted > 1e-6) throw new Refused(`${item.obatnama}: lebih banyak dari yang terjual.`);
    }
  }
  return changes;
}

const refuse = (message: string): never => {
  throw new Refused(message);
};

function batchFor(books: Books, { gudid }: Paper, { obatid, nobatch = '', expired = '', cost = 0 }: Line): Readonly<Batch> {
  const all = books.batches.get(obatid) ?? [];
  const same = all.find((one) => one.gudid === gudid && one.nobatch === nobatch && one.expired === expired && one.cost === cost);
  if (same) return same;
  const batch = { mshid: obatid * 10_000 + all.length + 1, obatid, gudid, nobatch, expired, cost, moves: [] };
  open(books).batches.set(obatid, [...all, batch]);
  return batch;
}

const write = (books: Books, { batch, line, qty }: Change, paper: number, at: string): void =>
  void (batch.moves as Move[]).push({ paper, line, at, qty });
