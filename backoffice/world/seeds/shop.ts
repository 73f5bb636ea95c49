import { type Account, Books, type Line, type Paper } from '../books';
import { plus, stockOf, sumOf } from '../facts';
import type { Item } from '../items';
import { nextNo, type Paid, post } from '../writer';
import type { Luck } from './luck';
import type { Outlet } from './outlets';
import { customersOf, doctors, polis } from './people';

/** An outlet while its year goes by. */
export type Shop = {
  books: Books;
  outlet: Outlet;
  today: string;
  goods: Item[];
  /** What doctors do. */
  services: Item[];
  /** Base units that the main warehouse is filled up to, by item. */
  level: Map<number, number>;
  /** Sold since the last order. */
  sold: Set<Item>;
  /** Bills that are paid some day. */
  bills: { paper: Readonly<Paper>; day: string; amount: number }[];
  /** Each day has its own, so that a change of one leaves the others as they are. */
  luck: Luck;
};

/** The accounts by what they are for. */
export const [box, bank, dompi, tikro] = [1, 11, 21, 22];
const accounts: Account[] = [
  { akid: box, aknama: 'Kas', group: 'kas' },
  { akid: bank, aknama: 'BCA 0081234567', group: 'bank' },
  { akid: 12, aknama: 'Mandiri 1310009876543', group: 'bank' },
  { akid: 13, aknama: 'BRI 034101000456789', group: 'bank' },
  { akid: dompi, aknama: 'Dompi', group: 'dompi' },
  { akid: tikro, aknama: 'Tikro', group: 'tikro' },
];
const distributors = [
  'PBF Nusa Farma',
  'PT Medika Distribusi',
  'PT Sehat Abadi',
  'CV Tirta Husada',
  'PT Bina Obat',
  'PT Karya Medis',
  'PT Anugerah Distribusi',
  'CV Mitra Farma',
];

/** What people and tests try first always stands at 300 in the main warehouse and 60 in the other. */
export const known = ({ obatid }: Item) => obatid <= 20;

/** An outlet with its goods, people and accounts, and nothing done yet. */
export function newShop(outlet: Outlet, catalogue: readonly Item[], today: string, day0: string, luck: Luck): Shop {
  const books = new Books();
  const items = catalogue.filter(({ katonama }, at) => (katonama === 'Pemeriksaan' ? outlet.visits > 0 : at < outlet.items));
  const goods = items.filter(({ obatjenis }) => obatjenis !== 'JASA');
  // a few items sell every day, most of them now and then
  const popular = (at: number) => 1 / 3 / ((at + 1) / goods.length) ** (2 / 3) / goods.length;
  const lines = (outlet.till + outlet.online + outlet.visits) * 4 * outlet.amount * 30;
  const level = new Map(
    goods.map((item, at) => [
      item.obatid,
      known(item) && !outlet.wholesale ? 250 : Math.ceil(lines * popular(at) + 3) * item.sold.sodhasilkonversi,
    ]),
  );
  for (const item of items) books.items.set(item.obatid, { ...item, obatminstok: Math.floor((level.get(item.obatid) ?? 0) * 0.15) });
  for (const account of accounts) books.accounts.set(account.akid, account);
  books.warehouses.set(1, { gudid: 1, gudkode: 'GD01', gudnama: 'Gudang Utama', guddefault: 1 });
  books.warehouses.set(2, { gudid: 2, gudkode: 'GD02', gudnama: 'Etalase Depan', guddefault: 0 });
  for (const [at, supnama] of distributors.entries())
    books.suppliers.set(at + 1, {
      supid: at + 1,
      supkode: `SUP${String(at + 1).padStart(3, '0')}`,
      supnama,
      supalamat: `Jl. Industri No. ${at * 7 + 3}`,
      supkota: 'Bandung',
      suptelp: `022420010${at}`,
      affid: supnama === 'PBF Nusa Farma' ? '103' : undefined,
    });
  for (const one of customersOf(outlet, luck, day0, today)) books.customers.set(one.pasid, one);
  // a private doctor's patients have no dentist there
  for (const one of outlet.till ? doctors : doctors.slice(1)) books.doctors.set(one.dokid, one);
  for (const one of polis) books.polis.set(one.polid, one);
  const services = items.filter(({ katonama }) => katonama === 'Pemeriksaan');
  return { books, outlet, today, goods, services, level, luck, sold: new Set(), bills: [] };
}

export const favourite = ({ goods, luck }: Shop): Item => goods[Math.floor(goods.length * luck.roll() ** 3)]!;

/** How much of an item is missing in the main warehouse. */
export const lack = ({ books, level }: Shop, { obatid }: Item, full = level.get(obatid)!) => full - stockOf(books, obatid, 1);

type Entry = Partial<Paper> & Pick<Paper, 'kind' | 'at'> & { name: string };

/** Enters a paper by the owner, numbered with its `name`; it comes to what its lines do. */
export function enter({ books, outlet }: Shop, { name, lines = [], ...paper }: Entry, paid?: Paid[]): Readonly<Paper> {
  return post(
    books,
    { state: 'booked', no: nextNo(books, name, paper.at), uid: outlet.owner, lines, total: sumOf(lines, ({ total }) => total), ...paper },
    paid,
  );
}

export const sellLine = ({ obatid, sold: { sodid, sodhasilkonversi, hrgjual } }: Item, qty: number): Line => ({
  obatid,
  sodid,
  qty,
  base: qty * sodhasilkonversi,
  price: hrgjual[0],
  total: qty * hrgjual[0],
});

/** Goods that come in, good for one to three years: on any day some of the first ones have expired. */
export function buyLine({ luck }: Shop, { obatid, obatkode, units }: Item, base: number, day: string): Line {
  const { sodid, hrgbeli } = units[0]!;
  const goods = { nobatch: `${obatkode.slice(-3)}${day.slice(2, 4)}${day.slice(5, 7)}`, expired: plus(day, 340 + luck.below(730)) };
  return { obatid, sodid, qty: base, base, price: hrgbeli, total: base * hrgbeli, cost: hrgbeli, ...goods };
}
