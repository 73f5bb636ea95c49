import { BadRequest } from '@backoffice/server/contract';
import type { World } from '@backoffice/server/world';
import type { Books, Line, Paper } from '@backoffice/world/books';
import { always, cameAt, movesFor, papersOf, plus, sumOf } from '@backoffice/world/facts';
import { type Item, itemOf } from '@backoffice/world/items';
import { booksAt } from '@backoffice/world/outlets';
import { tenants } from '@backoffice/world/people';
import { mark, orRefusal, post } from '@backoffice/world/writer';

/** What both sides know of an order beyond its goods. */
type WholesaleOrder = {
  /** Paid before the goods go out; else the bill stays open for a month. */
  prepaid: boolean;
  courier: string;
  /** The number of a parcel, and of one whose courier was booked by a service. */
  waybill: string;
  booking: string;
  /** What was sent back after a complaint. */
  returned?: { courier: string; waybill: string };
};
declare module '@backoffice/world/books' {
  interface More {
    wholesale?: WholesaleOrder;
  }
}

const usual: WholesaleOrder = { prepaid: false, courier: 'Kurir PBF', waybill: '', booking: '' };
export const detailsOf = ({ more }: Readonly<Paper>): WholesaleOrder => more?.wholesale ?? usual;

export const sellerIn = (world: World) => tenants(world).wholesaler;
const sellersBooks = (world: World) => booksAt(world, sellerIn(world).affid);

/** The outlet that has ordered, as the wholesaler knows it, with its tenant id. Some have no books here. */
export function buyerOf(world: World, { party }: Readonly<Paper>) {
  const customer = sellersBooks(world).customers.get(party ?? 0)!;
  return { ...customer, appid: customer.affid ?? String(5000 + customer.pasid) };
}

/** The orders of one side, the latest first. Each is a sale in the wholesaler's books. */
export const ordersOf = (world: World, affid: string): Readonly<Paper>[] =>
  papersOf(sellersBooks(world), ['sale'], always, ['draft', 'held', 'booked', 'void'])
    .filter((paper) => paper.channel === 'online' && paper.status !== undefined)
    .filter((paper) => affid === sellerIn(world).affid || buyerOf(world, paper).affid === affid)
    .sort((one, other) => (cameAt(one) < cameAt(other) ? 1 : -1));

export function orderOf(world: World, affid: string, id: number | string): Readonly<Paper> {
  const found = ordersOf(world, affid).find((paper) => String(paper.id) === String(id) || paper.no === id);
  if (!found) throw new BadRequest(`"${affid}" has no order "${id}"`);
  return found;
}

export const goodsValue = ({ lines }: Readonly<Paper>) => sumOf(lines, ({ total }) => total);

/** The batches that the goods of a line were taken from. */
export const batchesOf = (world: World, paper: Readonly<Paper>, line: number) =>
  movesFor(sellersBooks(world), paper).flatMap((move) => (move.line === line ? [move.batch] : []));

/** What can follow each status. */
const ways: Record<number, number[]> = {
  11: [1, 5],
  1: [2, 3, 5, 10],
  2: [4, 5],
  4: [6, 10],
  10: [6],
  6: [7],
  7: [8, 9],
};

/** Confirmed goods are set aside; handed over they are sold, and the bill is written. */
function stateAt(status: number): Paper['state'] {
  if ([11, 1, 2].includes(status)) return 'draft';
  if ([3, 5].includes(status)) return 'void';
  return [4, 6, 10].includes(status) ? 'held' : 'booked';
}

const bankOf = ({ accounts }: Books) => [...accounts.values()].find(({ group }) => group === 'bank')!.akid;

/** Takes an order on. Who comes too late gets status 2 and changes nothing. */
export function goOn(world: World, id: number | string, status: number, uid: number, at = world.now) {
  const books = sellersBooks(world);
  const paper = orderOf(world, sellerIn(world).affid, id);
  if (!ways[paper.status!]?.includes(status)) return { status: 2, message: 'Status pesanan sudah berubah.' };
  return orRefusal(() => {
    const state = stateAt(status);
    if (state === paper.state) mark(books, paper.id, { status }, at, uid);
    else {
      const { prepaid } = detailsOf(paper);
      const due = prepaid || state !== 'booked' ? undefined : plus(at.slice(0, 10), 30);
      const paid = prepaid && state === 'booked' ? [{ akid: bankOf(books), method: 'transfer' as const, amount: paper.total }] : [];
      const next = post(books, { ...paper, at: state === 'booked' ? at : paper.at, status, state, due, uid }, paid, at);
      if (state === 'booked') receive(world, next);
    }
    return { status: 1, message: 'Berhasil' };
  });
}

/** The goods and the bill are in the books of who has ordered them, too. */
function receive(world: World, sale: Readonly<Paper>): void {
  const { affid } = buyerOf(world, sale);
  if (!affid) return;
  const books = booksAt(world, affid);
  const seller = [...books.suppliers.values()].find((one) => one.affid === sellerIn(world).affid)!;
  const lines = movesFor(sellersBooks(world), sale).map(({ batch, line, qty }): Line => {
    const { obatid, sodid, price, base, total, qty: sold } = sale.lines[line]!;
    if (!books.items.has(obatid)) books.items.set(obatid, itemOf(sellersBooks(world), obatid));
    const cost = total / base;
    const { nobatch, expired } = batch;
    return { obatid, sodid, price, nobatch, expired, cost, base: -qty, qty: (-qty * sold) / base, total: -qty * cost };
  });
  const { no, at, total, due } = sale;
  const paper = { kind: 'purchase', state: 'booked', no, key: `wholesale ${no}`, at, uid: 1, party: seller.supid } as const;
  post(books, { ...paper, lines, total, due }, due ? [] : [{ akid: bankOf(books), method: 'transfer', amount: total }]);
}

/** What outlets save on an item at the moment, in per cent. */
export const promotion = ({ obatid, obatjenis }: Readonly<Item>) => (obatjenis === 'JASA' || obatid % 7 ? 0 : 5 * (1 + (obatid % 5)));
export const offeredAt = (item: Readonly<Item>) => Math.round(item.sold.hrgjual[0] * (1 - promotion(item) / 100));

export type NewOrder = Partial<WholesaleOrder> & {
  /** Who orders. */
  a: string;
  no: string;
  /** 11 waits for the pharmacist's code, which is usual; no goods have been handed over yet. */
  status?: number;
  /** Amounts by item, in the unit that the wholesaler sells in. */
  items?: Record<number, number>;
  shipping?: number;
  note?: string;
};

/** An outlet orders on the wholesaler's pages. */
export function placeOrder(world: World, { a, no, status = 11, items = { 1: 10, 3: 4 }, shipping = 0, note, ...told }: NewOrder): void {
  const books = sellersBooks(world);
  const party = [...books.customers.values()].find(({ affid }) => affid === a)!.pasid;
  const lines = Object.entries(items).map(([obatid, qty]) => {
    const item = itemOf(books, obatid);
    const { sodid, sodhasilkonversi } = item.sold;
    const price = offeredAt(item);
    return { obatid: Number(obatid), sodid, qty, base: qty * sodhasilkonversi, price, total: qty * price };
  });
  const paper = {
    kind: 'sale',
    channel: 'online',
    state: stateAt(status),
    no,
    key: no,
    at: world.now,
    uid: 6,
    party,
    lines,
    status,
  } as const;
  post(books, { ...paper, note, total: sumOf(lines, ({ total }) => total) + shipping, more: { wholesale: { ...usual, ...told } } });
}
