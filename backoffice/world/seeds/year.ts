import type { Books } from '../books';
import { plus } from '../facts';
import type { Item } from '../items';
import { startShift } from '../shifts';
import { dice } from './luck';
import { buy, countShelves, payCosts, restock, sendBack, settle, toBank } from './office';
import type { Outlet } from './outlets';
import { workShift } from './sales';
import { bank, box, buyLine, dompi, enter, known, lack, newShop, type Shop } from './shop';
import { waiting } from './waiting';

const week = [0.4, 1.3, 1.1, 1, 1, 1.1, 0.8];
/** The rains bring coughs. */
const months = [1.25, 1.2, 1.05, 0.95, 0.9, 0.85, 0.85, 0.85, 0.9, 1, 1.15, 1.25];

/** Twelve whole months and the running one, day by day, through the same writer as everything else. */
export function seed(affid: string, outlet: Outlet, catalogue: readonly Item[], today: string): Books {
  const day0 = `${Number(today.slice(0, 4)) - 1}${today.slice(4, 8)}01`;
  const shop = newShop(outlet, catalogue, today, day0, dice(affid));
  openShop(shop, day0);
  for (let day = day0, age = 0; day <= today; day = plus(day, 1), age++) {
    // a day has the same sales, whenever one looks back at it
    shop.luck = dice(`${affid} ${day}`);
    const date = new Date(day);
    const busy = week[date.getUTCDay()]! * months[date.getUTCMonth()]! * (0.9 + age / 4000) * (0.85 + shop.luck.roll() * 0.3);
    settle(shop, day);
    if (day === today) thisMorning(shop, busy);
    else wholeDay(shop, day, busy);
  }
  return shop.books;
}

function openShop(shop: Shop, day: string): void {
  const { goods, level, outlet } = shop;
  const at = `${day} 00:00:00`;
  const money = outlet.wholesale ? 450_000_000 : 60_000_000;
  const lines = goods.map((item) => buyLine(shop, item, level.get(item.obatid)!, day));
  enter(shop, { kind: 'opening', name: 'SA', at, lines, total: money }, [{ akid: bank, amount: money, method: 'transfer' }]);
  const second = goods.map((item) => buyLine(shop, item, known(item) ? 60 : Math.ceil(level.get(item.obatid)! * 0.2), day));
  if (outlet.items > 100) enter(shop, { kind: 'opening', name: 'SA', at, gudid: 2, lines: second, total: 0 });
}

function wholeDay(shop: Shop, day: string, busy: number): void {
  if (new Date(day).getUTCDay() === 1) {
    toBank(shop, box, 1_000_000, `${day} 06:15:00`);
    restock(shop, day);
  }
  if (day.endsWith('-20')) toBank(shop, dompi, 100_000, `${day} 06:15:00`);
  workShift(shop, day, [420, 870], busy / 2);
  workShift(shop, day, [870, 1300], busy / 2);
  if (day.endsWith('-10')) countShelves(shop, day);
  if (day.endsWith('-20')) sendBack(shop, day);
  if (day.endsWith('-25')) payCosts(shop, day);
}

/** Up to seven o'clock: the night's sales, and full shelves of what is tried first. */
function thisMorning(shop: Shop, busy: number): void {
  const { books, outlet, today, goods } = shop;
  const short = goods.filter(known).map((item): [Item, number] => [item, lack(shop, item, outlet.wholesale ? undefined : 300)]);
  buy(
    shop,
    short.filter(([, base]) => base > 0),
    today,
  );
  workShift(shop, today, [0, 420], busy / 5);
  if (outlet.open) startShift(books, outlet.owner, `${today} 07:00:00`, 200_000);
  waiting(shop);
}

/** Of one day: they are large. */
let pasts = { day: '', books: new Map<string, Books>() };

/** The books of an outlet as they stand on the morning of a day; made once, then copied. */
export function booksOn(today: string, affid: string, outlet: Outlet, catalogue: readonly Item[]): Books {
  if (pasts.day !== today) pasts = { day: today, books: new Map() };
  const past = pasts.books.get(affid) ?? seed(affid, outlet, catalogue, today);
  pasts.books.set(affid, past);
  return past.copy();
}
