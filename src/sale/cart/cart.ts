import { toCurrencyv2 } from '#/core/format/money';
import { readAmount, readNumber } from '#/core/format/numbers';
import { typedNumber } from '#/core/format/typedNumber';
import { fill, msg, unitTaken } from '#/sale/messages';
import type { CartLine, ItemUnit, PricedItem, PriceLevel } from '#/sale/types';

import { constrctInCart } from './keys';
import { isHead, isMixtureHead, isPrescriptionHead, isService, marksFor, type NewLine, newLine, priceLine } from './lines';
import { calcSisaStok, getJmlObatInCart, getSisaStokInCart, stockLeft, timesTaken } from './stock';

type Cart = readonly CartLine[];

/** What a wish of the cashier does to a line. The screen sends it to the store, or shows the message. */
export type LineEdit = { kind: 'update'; line: CartLine } | { kind: 'remove' } | { kind: 'keep' } | { kind: 'refuse'; message: string };

type EditOptions = {
  /** The line as the cart holds it, when the edited one is an editor's copy. */
  opened?: CartLine;
  /** Cuts the total to whole rupiah, as the mixture cart does. */
  wholeTotal?: boolean;
};

const refuse = (text: string, line: Pick<CartLine, 'obatnama'>): LineEdit => ({ kind: 'refuse', message: fill(text, line) });

/** The place of a line in the cart, -1 when it isn't there. */
export function findLine(cart: Cart, line: Parameters<typeof constrctInCart>[0]): number {
  const itself = cart.indexOf(line as CartLine);
  if (itself >= 0) return itself;
  const key = constrctInCart(line);
  return cart.findIndex((other) => constrctInCart(other) === key);
}

/** A quantity as the cashier wants it. Below a hundredth the line goes; beyond the stock it stays as it is. */
export function changeQuantity(cart: Cart, line: CartLine, quantity: number, options: EditOptions = {}): LineEdit {
  if (!(quantity >= 0.01)) return { kind: 'remove' };
  if (!isService(line) && stockLeft(cart, line, { ...options, quantity }) < 0) return refuse(msg.overStok, line);
  return { kind: 'update', line: priceLine(line, { quantity, wholeTotal: options.wholeTotal }) };
}

/**
 * A quantity typed into a line's box. In a cart an emptied box changes nothing and a text without a number removes the
 * line; among search results it is the other way round.
 */
export function typeQuantity(cart: Cart, line: CartLine, text: string, options: EditOptions & { inSearch?: boolean } = {}): LineEdit {
  const quantity = typedNumber.amount.read(text);
  if (Number.isNaN(quantity) && (text.trim() === '') !== Boolean(options.inSearch)) return { kind: 'keep' };
  return changeQuantity(cart, line, quantity, options);
}

/** The minus and plus buttons of a line. Only plus asks for stock. */
export function stepQuantity(cart: Cart, line: CartLine, by: 1 | -1, options: EditOptions = {}): LineEdit {
  if (isPrescriptionHead(line)) return { kind: 'keep' };
  const wanted = readNumber(line.pjjumlah) + by;
  if (isMixtureHead(line)) return changeMixtureQuantity(cart, line, wanted);
  const conversion = readAmount(line.pjhasilkonversi);
  if (by > 0 && !isService(line) && getSisaStokInCart(cart, line.obatid) < conversion * timesTaken(cart, line))
    return refuse(msg.overStok, line);
  const most = isService(line) || !conversion ? Infinity : readAmount(line.stok) / conversion;
  const quantity = Math.min(wanted, most);
  if (!(quantity >= 0.01)) return { kind: 'remove' };
  return { kind: 'update', line: priceLine(line, { quantity, wholeTotal: options.wholeTotal }) };
}

/** The part of a mixture that the cart would take more of than there is, with that many units of the mixture. */
export function shortOf(cart: Cart, head: CartLine, quantity: number): CartLine | undefined {
  const place = findLine(cart, head);
  const stocks = getJmlObatInCart(cart.map((line, index) => (index === place ? { ...line, pjjumlah: String(quantity) } : line)));
  return cart.find((line) => {
    const stock = stocks.get(String(line.obatid));
    return line.flax === head.flax && !isHead(line) && !isService(line) && stock && calcSisaStok(stock.pjstok, 0, stock.pjjumlah) < 0;
  });
}

/** The members keep their quantities: they are per unit of the mixture. */
function changeMixtureQuantity(cart: Cart, head: CartLine, quantity: number): LineEdit {
  if (!(quantity >= 0.01)) return { kind: 'remove' };
  if (quantity > readAmount(head.pjjumlah) && shortOf(cart, head, quantity)) return refuse(msg.overStok, head);
  return { kind: 'update', line: { ...head, pjjumlah: toCurrencyv2(quantity, 2) } };
}

type UnitOptions = EditOptions & {
  /** The customer's price level. */
  level: PriceLevel;
};

/** The line in another unit, at the customer's price level and that level's discount; the quantity keeps its number. */
export function changeUnit(cart: Cart, line: CartLine, priced: PricedItem, options: UnitOptions): LineEdit {
  const { opened = line, level, wholeTotal } = options;
  const conversion = readAmount(priced.sodhasilkonversi);
  const grouped = /racikan|resep/i.test(line.flax);
  const changed: CartLine = {
    ...line,
    ...priced,
    ...marksFor(priced, grouped ? line : null),
    pjkonversi: conversion,
    pjhasilkonversi: conversion,
    pjhargabeli: priced.hrgbeli ?? 0,
    pjhpp: priced.hrgpp ?? 0,
  };
  const same = findLine(cart, changed);
  if (same >= 0 && same !== findLine(cart, opened)) return { kind: 'refuse', message: unitTaken(line.obatnama, priced.sonama) };
  if (!isService(line) && stockLeft(cart, line, { ...options, conversion }) < 0) return refuse(msg.overStok, line);
  return { kind: 'update', line: priceLine(changed, { level, discount: 'level', wholeTotal }) };
}

/** A discount in percent, 0 to 100. */
export function changeDiscount(line: CartLine, percent: number): LineEdit {
  if (percent > 100) return refuse(msg.percentageMax, line);
  if (percent < 0) return refuse(msg.percentageMin, line);
  return Number.isNaN(percent) ? { kind: 'keep' } : { kind: 'update', line: priceLine(line, { discount: percent }) };
}

type Added =
  | { kind: 'refuse'; message: string }
  | { kind: 'update'; index: number; line: CartLine }
  /** A new line wants the item's units first; the head of a new group comes along with its first line. */
  | { kind: 'new'; lines: (units: ItemUnit[]) => CartLine[] };

/** One more of an item: on the line that holds it in this unit and group, else on a new one. */
export function addItem(cart: Cart, item: PricedItem, options: Omit<NewLine, 'units'>): Added {
  const { head } = options;
  const index = findLine(cart, { ...item, ...marksFor(item, head) });
  const line = cart[index];
  const times = head && isMixtureHead(head) ? readAmount(head.pjjumlah) || 1 : 1;
  const taken = getJmlObatInCart(cart).get(String(item.obatid));
  const wanted = readAmount(item.sodhasilkonversi) * times;
  const left = taken?.pjjumlah ? taken.pjsisastok : readAmount(item.stok);
  // the last of the stock may be less than one unit, but not when a mixture wants it several times
  const short = taken?.pjjumlah || times > 1 ? left < wanted : left <= 0;
  if (short && !isService(item)) return { kind: 'refuse', message: fill(msg.overStok, item) };
  if (line) return { kind: 'update', index, line: priceLine(line, { quantity: readAmount(line.pjjumlah) + 1 }) };
  const missingHead = head && findLine(cart, head) < 0 ? [head] : [];
  return { kind: 'new', lines: (units) => [...missingHead, newLine(item, { ...options, units })] };
}

/** The cart after an editor's "Simpan": the copy takes the place of the line it was opened from. */
export function replaceLine(cart: Cart, opened: CartLine, edited: CartLine): CartLine[] {
  const from = findLine(cart, opened);
  const same = findLine(cart, edited);
  const place = same >= 0 ? same : from;
  const key = constrctInCart(opened);
  const replaced = cart.map((line, index) => (index === place ? { ...line, ...edited } : line));
  return same >= 0 && same !== from ? replaced.filter((line) => constrctInCart(line) !== key) : replaced;
}
