import { realtime } from '@backoffice/cloud/realtime';
import { BadRequest } from '@backoffice/server/contract';
import type { Office } from '@backoffice/server/office';
import type { Books, Paper } from '@backoffice/world/books';
import { always, cameAt, papersOf, plus, sumOf } from '@backoffice/world/facts';
import { itemOf } from '@backoffice/world/items';
import { booksAt } from '@backoffice/world/outlets';
import { mark, nextNo, orRefusal, post } from '@backoffice/world/writer';

/** What the marketplace knows of an order beyond its goods. */
export type StoreOrder = {
  /** 0 the outlet's own shop, 9 the one that wants a photo of the pickup, others are further platforms. */
  platform: number;
  platformNo: string;
  /** 1 collected, 2 an outside courier, 3 the outlet's own. */
  delivery: 1 | 2 | 3;
  courier: string;
  waybill: string;
  /** The shipment's number where the courier was booked by a service, and that service's own page. */
  booking: string;
  page: string;
  shipping: number;
  refusal: string;
  cancelling: string;
  proof: string;
  complaint: string;
  /** When each service of a home-care order begins and ends. */
  slots: [from: string, to: string][];
  /** The customer took it back before anybody answered. */
  withdrawn: boolean;
};
declare module '@backoffice/world/books' {
  interface More {
    store?: StoreOrder;
  }
}

export const platforms: Record<number, string> = { 0: '', 5: 'Halo Sehat', 9: 'Sorvani' };

/** An order whose details nobody has told: those of the seeded year. */
function usual(paper: Readonly<Paper>): StoreOrder {
  const { status = 0, id, channel } = paper;
  const collected = [7, 9, 10, 11].includes(status) || (status === 3 && id % 2 === 1);
  const day = plus(cameAt(paper).slice(0, 10), 1);
  return {
    platform: 0,
    platformNo: '',
    delivery: collected ? 1 : 3,
    courier: '',
    waybill: '',
    booking: '',
    page: '',
    shipping: collected || channel === 'homecare' ? 0 : 9000,
    refusal: '',
    cancelling: '',
    proof: '',
    complaint: '',
    slots: [[`${day} 09:00:00`, `${day} 11:00:00`]],
    withdrawn: false,
  };
}
export const storeOrder = (paper: Readonly<Paper>): StoreOrder => paper.more?.store ?? usual(paper);

const kinds = ['online', 'homecare'];
/** Every order of the store, the latest first. */
export const ordersOf = (books: Books): Readonly<Paper>[] =>
  papersOf(books, ['sale'], always, ['draft', 'held', 'booked', 'void'])
    .filter(({ channel = '', status }) => kinds.includes(channel) && status !== undefined)
    .sort((one, other) => (cameAt(one) < cameAt(other) ? 1 : -1));

export function orderOf(books: Books, no: string): Readonly<Paper> {
  const found = ordersOf(books).find((paper) => paper.no === no);
  if (!found) throw new BadRequest(`no order "${no}"`);
  return found;
}

export const captions: Record<number, string> = {
  2: 'Pesanan Dibatalkan',
  3: 'Pesanan Selesai',
  6: 'Menunggu Konfirmasi',
  7: 'Menunggu Konfirmasi',
  8: 'Pesanan Sedang Diproses',
  9: 'Pesanan Sedang Diproses',
  10: 'Pesanan Siap Diambil',
  11: 'Pesanan Sudah Diambil',
  12: 'Pesanan Siap Diantar',
  13: 'Pesanan Sedang Diantar',
  14: 'Pesanan Sudah Diantar',
  16: 'Pengajuan Pembatalan oleh Apotek',
  17: 'Pengajuan Pembatalan oleh Pelanggan',
  18: 'Pengajuan Pembatalan oleh Apotek',
  19: 'Pengajuan Pembatalan oleh Pelanggan',
  30: 'Pengajuan Komplain',
  31: 'Komplain Ditolak',
  32: 'Komplain Diterima',
  33: 'Pengembalian Pesanan',
  34: 'Komplain Selesai',
  43: 'Menunggu Konfirmasi',
  44: 'Pesanan Diterima',
  45: 'Pesanan Ditolak',
  46: 'Pengajuan Pembatalan oleh Klinik',
  47: 'Pengajuan Pembatalan oleh Pasien',
  48: 'Pesanan Dibatalkan',
  49: 'Layanan Sedang Berjalan',
  50: 'Layanan Selesai',
};

/** From which status each step leads to which; from any other it has come too late. */
const steps = {
  accept: { 6: 8, 7: 9, 43: 44 },
  reject: { 6: 2, 7: 2, 43: 45 },
  'ready to be delivered': { 8: 12 },
  'ready to be collected': { 9: 10 },
  collected: { 10: 11 },
  'on its way': { 12: 13 },
  delivered: { 13: 14 },
  begin: { 44: 49 },
  'ask to cancel': { 8: 16, 9: 18, 44: 46 },
  'accept cancelling': { 17: 2, 19: 2, 47: 48 },
  'refuse cancelling': { 17: 8, 19: 9, 47: 44 },
  'cancel at the platform': { 12: 2 },
  'accept complaint': { 30: 32 },
  'refuse complaint': { 30: 31 },
  'close complaint': { 33: 34 },
  // what customers do
  withdraw: { 6: 2, 7: 2, 43: 48 },
  'customer asks to cancel': { 8: 17, 9: 19, 44: 47 },
  'customer agrees': { 16: 2, 18: 2, 46: 48 },
  'customer refuses': { 16: 8, 18: 9, 46: 44 },
  receive: { 11: 3, 14: 3, 49: 50 },
  complain: { 11: 30, 14: 30 },
  'send back': { 32: 33 },
} satisfies Record<string, Record<number, number>>;
export type Step = keyof typeof steps;

const waiting = [6, 7, 43];
export const waits = ({ status = 0 }: Readonly<Paper>): boolean => waiting.includes(status);

/** Accepted goods are set aside; handed over they are sold, and the marketplace pays. */
function stateAt(status: number): Paper['state'] {
  if (waiting.includes(status)) return 'draft';
  if ([2, 45, 48].includes(status)) return 'void';
  return [3, 11, 14, 30, 31, 32, 33, 34, 50].includes(status) ? 'booked' : 'held';
}

const nodeOf = (a: string, no: string) => `tra_penjualan_pasro/${a}/${no}`;

/** Takes an order one step on. Who comes too late gets status 2 and changes nothing. */
export function take(office: Office, a: string, no: string, step: Step, change: Partial<StoreOrder> = {}, uid?: number) {
  const { world } = office;
  const books = booksAt(world, a);
  const paper = orderOf(books, no);
  const status = (steps[step] as Record<number, number>)[paper.status!];
  if (status === undefined) return { status: 2, message: `Status pesanan ${no} sudah berubah: ${captions[paper.status!]}.` };
  return orRefusal(() => {
    const more = { store: { ...storeOrder(paper), ...change } };
    const state = stateAt(status);
    const by = uid ?? paper.uid;
    const wallet = { akid: walletOf(books), method: 'transfer', amount: paper.total } as const;
    if (step === 'close complaint') {
      const { party, lines, total, id } = paper;
      const back = { kind: 'sale-return', state: 'booked', no: nextNo(books, 'RJ', world.now), at: world.now } as const;
      post(books, { ...back, uid: by, party, lines, total, of: id }, [wallet]);
    }
    if (state === paper.state) mark(books, paper.id, { status, more }, world.now, by);
    else if (state === 'booked') post(books, { ...paper, at: world.now, status, state, more, uid: by }, [wallet]);
    else post(books, { ...paper, status, state, more, uid: by }, [], world.now);
    // who takes an order back leaves its alert: the outlet has to hear of it
    if (step !== 'withdraw') realtime(office).remove(nodeOf(a, no));
    return { status: 1, message: 'Berhasil' };
  });
}

/** What the marketplace learns of an order without its status going on. */
export function amend({ world }: { world: Office['world'] }, a: string, no: string, change: Partial<StoreOrder>) {
  const paper = orderOf(booksAt(world, a), no);
  mark(booksAt(world, a), paper.id, { more: { store: { ...storeOrder(paper), ...change } } }, world.now, paper.uid);
  return { status: 1, message: 'Berhasil' };
}

const walletOf = ({ accounts }: Books) => [...accounts.values()].find(({ group }) => group === 'dompi')!.akid;

export type NewOrder = Partial<StoreOrder> & {
  a: string;
  /** The order's number. */
  key: string;
  homecare?: boolean;
  dokid?: number;
  /** Amounts by item. */
  items?: Record<number, number>;
  party?: number;
  /** No phone hears of it. */
  quiet?: boolean;
};

/** A customer orders: the books know of it first, then the outlet's phones hear of it. */
export function arrive(
  office: Office,
  { a, key, homecare = false, dokid, items = { 1: 2, 3: 1 }, party = 2, quiet = false, ...told }: NewOrder,
): void {
  const { now, today } = office.world;
  const books = booksAt(office.world, a);
  const lines = Object.entries(items).map(([obatid, qty]) => {
    const { sodid, sodhasilkonversi, hrgjual } = itemOf(books, obatid).sold;
    return { obatid: Number(obatid), sodid, qty, base: qty * sodhasilkonversi, price: hrgjual[0], total: qty * hrgjual[0] };
  });
  const status = homecare ? 43 : told.delivery === 1 ? 7 : 6;
  const channel = homecare ? 'homecare' : 'online';
  const paper = { kind: 'sale', state: 'draft', channel, no: key, key, at: now, uid: 1, party, dokid, lines, status } as const;
  const posted = post(books, { ...paper, total: sumOf(lines, ({ total }) => total) });
  const store = {
    ...usual(posted),
    slots: lines.map((_, at): [string, string] => [`${today} 1${at}:00:00`, `${today} 1${at}:30:00`]),
    ...told,
  };
  mark(books, posted.id, { more: { store } }, now, 1);
  if (!quiet) realtime(office).set(nodeOf(a, key), { tgl: Date.now() });
}
