import { pembulatan, readAmount, readNumber } from '#/core/format/numbers';
import type { CartLine, Id } from '#/sale/types';

import { isInMixture, isMixtureHead } from './lines';

/** In base units. */
type ItemStock = { pjjumlah: number; pjstok: number; pjsisastok: number };

function count(cart: readonly CartLine[], times: (line: CartLine) => number): Map<string, ItemStock> {
  const items = new Map<string, ItemStock>();
  for (const line of cart) {
    const key = String(line.obatid);
    const quantity = readAmount(line.pjjumlah) * readAmount(line.pjhasilkonversi) * times(line);
    const item = items.get(key);
    const pjstok = item?.pjstok ?? readAmount(line.stok);
    const left = item ? item.pjsisastok : pjstok;
    items.set(key, { pjjumlah: (item?.pjjumlah ?? 0) + quantity, pjstok, pjsisastok: left > 0 ? pembulatan(left - quantity, 6) : 0 });
  }
  return items;
}

function mixtureQuantities(cart: readonly CartLine[]): (line: CartLine) => number {
  const quantities = new Map<string, number>();
  for (const line of cart) {
    if (isMixtureHead(line) && !quantities.has(line.flax)) quantities.set(line.flax, readAmount(line.pjjumlah) || 1);
  }
  return (line) => (isInMixture(line) && quantities.get(line.flax)) || 1;
}

/** What the cart takes of each item, by its id, and what is left of it. Members of a mixture count times the mixture's quantity. */
export const getJmlObatInCart = (cart: readonly CartLine[]): Map<string, ItemStock> => count(cart, mixtureQuantities(cart));

/** What the whole cart leaves of an item; 0 when the cart doesn't hold it. */
export function getSisaStokInCart(cart: readonly CartLine[], obatid: Id | null): number {
  const id = String(obatid);
  const own = cart.filter((line) => String(line.obatid) === id);
  return count(own, mixtureQuantities(cart)).get(id)?.pjsisastok ?? 0;
}

/** What would be left if every quantity of the item were taken that many times. @unused */
export const getSisaStokInCartRck = (cart: readonly CartLine[], obatid: Id | null, times = 1) =>
  count(cart, () => times).get(String(obatid))?.pjsisastok ?? 0;

export const calcSisaStok = (left: number, before: number, after: number) => pembulatan(left + before - after, 6);

/** How often a line counts against the stock: a mixture's quantity for its members, else once. */
export const timesTaken = (cart: readonly CartLine[], line: CartLine) => mixtureQuantities(cart)(line);

type StockChange = {
  quantity?: number;
  /** Base units in one of the new unit. */
  conversion?: number;
  /** The line as the cart holds it, when `line` is an editor's copy. */
  opened?: CartLine;
};

/** What would be left of the item with the line at another quantity or unit. */
export function stockLeft(cart: readonly CartLine[], line: CartLine, change: StockChange = {}): number {
  const { opened = line } = change;
  const times = timesTaken(cart, line);
  const { quantity = readNumber(line.pjjumlah), conversion = readAmount(line.pjhasilkonversi) } = change;
  const before = readAmount(opened.pjjumlah) * readAmount(opened.pjhasilkonversi);
  return calcSisaStok(getSisaStokInCart(cart, line.obatid), before * times, quantity * conversion * times);
}
