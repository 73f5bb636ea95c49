import { batchesOf, cash, left, plus } from '../facts';
import type { Item } from '../items';
import { pay } from '../writer';
import { bank, buyLine, enter, favourite, known, lack, type Shop, tikro } from './shop';

/** Customers and the shop itself pay what they have owed for some weeks. */
export function settle({ books, bills }: Shop, day: string): void {
  // whose goods have all gone back owes nothing
  for (const { paper, amount } of bills.filter((one) => one.day <= day && one.amount > 0))
    pay(books, paper.id, { akid: bank, amount, method: 'transfer' }, `${day} 06:00:00`);
  bills.splice(0, bills.length, ...bills.filter((one) => one.day > day));
}

/** One invoice from each supplier; most are paid later. */
export function buy(shop: Shop, wanted: [Item, base: number][], day: string): void {
  const { books, luck, bills } = shop;
  // what the wholesaler had sold would have to stand in its own books too
  const suppliers = [...books.suppliers.values()].filter(({ affid }) => !affid);
  for (const [at, { supid: party }] of suppliers.entries()) {
    const lines = wanted.filter(([{ obatid }]) => obatid % suppliers.length === at).map(([item, base]) => buyLine(shop, item, base, day));
    if (!lines.length) continue;
    const amount = lines.reduce((sum, { total }) => sum + total, 0);
    const later = luck.chance(0.7);
    const paper = enter(
      shop,
      { kind: 'purchase', name: `INV${party}`, at: `${day} 06:30:00`, party, lines, due: later ? plus(day, 30) : undefined },
      later ? [] : [{ akid: bank, amount, method: 'transfer' }],
    );
    if (later) bills.push({ paper, amount, day: plus(day, 25 + luck.below(20)) });
  }
}

/** What was sold and has gone below two fifths comes back to its full level. */
export function restock(shop: Shop, day: string): void {
  const short = [...shop.sold].map((item): [Item, number] => [item, lack(shop, item)]);
  buy(
    shop,
    short.filter(([{ obatid }, base]) => base > shop.level.get(obatid)! * 0.6),
    day,
  );
  shop.sold.clear();
}

/** The money of the drawer or the wallet goes to the bank, in round figures; a little stays. */
export function toBank(shop: Shop, akid: number, step: number, at: string): void {
  const amount = Math.floor(cash(shop.books).get(akid)! / step - 0.5) * step;
  if (amount > 0)
    enter(shop, { kind: 'transfer', name: 'TB', at }, [
      { akid, amount: -amount, method: 'transfer' },
      { akid: bank, amount, method: 'transfer' },
    ]);
}

/** Wages, rent and power; and the coins that selling online brings. */
export function payCosts(shop: Shop, day: string): void {
  const at = `${day} 16:00:00`;
  for (const [account, part] of [
    ['Gaji Karyawan', 2.5],
    ['Sewa Tempat', 1],
    ['Listrik dan Air', 0.3],
  ] as const) {
    const total = shop.outlet.rent * part;
    enter(shop, { kind: 'expense', name: 'BK', account, total, at }, [{ akid: bank, amount: total, method: 'transfer' }]);
  }
  const total = 2500 * shop.outlet.online;
  if (total)
    enter(shop, { kind: 'income', name: 'TK', account: 'Pendapatan Tikro', total, at }, [
      { akid: tikro, amount: total, method: 'transfer' },
    ]);
}

/** Ten of what came last and isn't paid yet go back to their supplier. */
export function sendBack(shop: Shop, day: string): void {
  const bill = shop.bills.findLast(({ paper }) => paper.kind === 'purchase');
  const [line] = bill?.paper.lines ?? [];
  const batch = line && batchesOf(shop.books, { obatid: line.obatid, gudid: 1 }).find(({ nobatch }) => nobatch === line.nobatch);
  if (!bill || !batch || left(batch) < 10) return;
  const { id, party } = bill.paper;
  const lines = [{ ...line, qty: 10, base: 10, total: 10 * line.price, mshid: batch.mshid }];
  enter(shop, { kind: 'purchase-return', name: 'RB', at: `${day} 15:00:00`, of: id, party, lines });
  bill.amount -= 10 * line.price;
}

/** Thirty shelves are counted; now and then something is missing. */
export function countShelves(shop: Shop, day: string): void {
  const { books, luck } = shop;
  const lines = [...new Set(Array.from({ length: 30 }, () => favourite(shop)))].flatMap((item) => {
    const batch = batchesOf(books, { obatid: item.obatid, gudid: 1 }).find((one) => left(one) > 5);
    if (!batch || known(item)) return [];
    const seen = left(batch);
    const base = seen - luck.pick([0, 0, 0, 0, 1, 2, 4, -1]);
    return [{ obatid: item.obatid, sodid: item.units[0]!.sodid, qty: base, base, seen, price: batch.cost, total: 0, mshid: batch.mshid }];
  });
  enter(shop, { kind: 'count', name: 'SO', at: `${day} 22:00:00`, lines });
}
