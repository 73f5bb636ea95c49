import { toCurrencyv2 } from '#/core/format/money';
import { pembulatan, readAmount, readNumber } from '#/core/format/numbers';
import { empty } from '#/core/format/text';
import type { CartLine, ItemUnit, Numeric, PricedItem, PriceLevel, SaleSettings } from '#/sale/types';

/** The words that mark a line's groups: a compounded mixture, a prescription. */
export const rspRacikan = ['racikan', 'resep'] as const;
export type GroupWord = (typeof rspRacikan)[number];

type Kind = Pick<PricedItem, 'obatjenis'>;
type Marked = Kind & Pick<CartLine, 'flax' | 'flaxR'>;

const isKind = (line: Kind, kind: string) => line.obatjenis?.toLowerCase() === kind;
const has = (mark: string, word: GroupWord) => mark.toLowerCase().includes(word);

export const isService = (line: Kind) => isKind(line, 'jasa');
export const isMixtureHead = (line: Kind) => isKind(line, 'racikan');
export const isPrescriptionHead = (line: Kind) => isKind(line, 'resep');
/** What the head's group is. */
export const wordOf = (head: Kind): GroupWord => (isPrescriptionHead(head) ? 'resep' : 'racikan');
export const isHead = (line: Kind) => isMixtureHead(line) || isPrescriptionHead(line);
export const isInMixture = (line: Marked) => !isHead(line) && has(line.flax, 'racikan');
const isInPrescription = (line: Marked) => !isPrescriptionHead(line) && has(line.flaxR, 'resep');

/** Lines never change in place: what is true of one is worked out once, not after each tap for the whole cart. */
export function perLine<Line extends object, T>(work: (line: Line) => T): (line: Line) => T {
  const known = new WeakMap<Line, T>();
  return (line) => {
    let found = known.get(line);
    if (found === undefined) known.set(line, (found = work(line)));
    return found;
  };
}

/** A line that counts through the head of its group, and has no row of its own on the sale screen. */
export const isGrouped = perLine((line: Marked) => isInMixture(line) || isInPrescription(line));

export const calcSubTotal = (price: Numeric, quantity: Numeric) => readNumber(price) * readNumber(quantity);
export const calcDiscText = (percent: Numeric, price: Numeric, quantity: Numeric) =>
  (readNumber(percent) / 100) * calcSubTotal(price, quantity);
export const calcTotal = (subtotal: Numeric, discount: Numeric, extra: Numeric) =>
  readNumber(subtotal) - readNumber(discount) + readNumber(extra);
/** Cut to whole rupiah. 2998.9999999999995 is 2999. */
export const calcTotalV2 = (subtotal: Numeric, discount: Numeric, extra: Numeric) =>
  Math.trunc(pembulatan(calcTotal(subtotal, discount, extra), 4)) + 0;

/** Service and packaging fee: once per line, not per unit. */
export const lineFees = (line: Pick<CartLine, 'tuslah' | 'embalaser'>) => readAmount(line.tuslah) + readAmount(line.embalaser);

type Pricing = {
  quantity?: number;
  level?: PriceLevel;
  /** Percent, or 'level' for the price level's own; the line's unless told. */
  discount?: number | 'level';
  /** Cuts the total to whole rupiah, as the mixture cart does. */
  wholeTotal?: boolean;
};

/** The line with its amounts worked out anew. A price that is missing counts as 0. */
export function priceLine(line: CartLine, change: Pricing = {}): CartLine {
  const { quantity, level = line.hargacom, discount = readAmount(line.pjdiskon) } = change;
  // a template's eighth of a tablet stays one
  const pjjumlah = quantity === undefined ? line.pjjumlah : toCurrencyv2(quantity, 2);
  const pjharga = readAmount(line[`hrgjual${level}`]);
  const percent = discount === 'level' ? readAmount(line[`hrgdiskon${level}`]) : discount;
  const pjsubtotal = calcSubTotal(pjharga, pjjumlah);
  const amount = calcDiscText(percent, pjharga, pjjumlah);
  return {
    ...line,
    pjjumlah,
    hargacom: level,
    pjharga,
    pjsubtotal,
    pjdiskon: toCurrencyv2(percent, 2),
    pjdiskontext: toCurrencyv2(amount),
    pjtotal: (change.wholeTotal ? calcTotalV2 : calcTotal)(pjsubtotal, amount, lineFees(line)),
  };
}

/** Another price level, with that level's discount. */
export const changeLevel = (line: CartLine, level: PriceLevel) => priceLine(line, { level, discount: 'level' });

/** The fee is never below 0. The total then takes off the discount as written, in whole rupiah. */
export function changeFee(line: CartLine, fee: 'tuslah' | 'embalaser', amount: number): CartLine {
  const value = Math.max(0, readAmount(amount));
  if (value === readAmount(line[fee])) return line;
  const changed = { ...line, [fee]: value };
  return { ...changed, pjtotal: calcTotal(line.pjsubtotal, line.pjdiskontext, lineFees(changed)) };
}

/** The percentage that a discount amount is of the line; not-a-number for nothing of nothing. */
export const discountPercent = (line: CartLine, amount: number) =>
  (amount / calcSubTotal(readAmount(line[`hrgjual${line.hargacom}`]), line.pjjumlah)) * 100;

/** The item's stock counted in its own unit. */
export const unitsInStock = (item: Pick<PricedItem, 'stok' | 'sodhasilkonversi'>) =>
  readAmount(item.stok) / (readAmount(item.sodhasilkonversi) || 1);

export const isOutOfStock = (item: PricedItem) => !isService(item) && unitsInStock(item) < 0.01;

/**
 * What one unit of a found item costs the customer, tax included: at the price and discount of its line when the cart
 * holds it. Nothing when the item has no price at the customer's level.
 */
export function shelfPrice(item: PricedItem, { level, tax, line }: { level: PriceLevel; tax: Numeric; line?: CartLine }): number | null {
  if (empty(item[`hrgjual${level}`])) return null;
  const price = readAmount(line?.pjharga ?? item[`hrgjual${level}`]);
  const net = price - calcDiscText(readAmount(line?.pjdiskon ?? item[`hrgdiskon${level}`]), price, 1);
  return net + (readAmount(tax) / 100) * net;
}

/** The marks of an item's line: those of its group, or its own. */
export const marksFor = (item: Pick<PricedItem, 'hrgid'>, head?: Pick<CartLine, 'flax' | 'flaxR'> | null) =>
  head ? { flax: head.flax, flaxR: head.flaxR } : { flax: `obat${item.hrgid}`, flaxR: `obat${item.hrgid}` };

export type NewLine = {
  level: PriceLevel;
  settings: Pick<SaleSettings, 'stgtuslah' | 'stgemba'>;
  /** False when they couldn't be had. */
  units: ItemUnit[] | false;
  /** The head of the mixture or prescription that the line goes into. */
  head?: CartLine | null;
  /** One unless told, or what is left when the stock holds less than one unit. */
  quantity?: number;
  discount?: Pricing['discount'];
};

export function newLine(item: PricedItem, { level, settings, units, head, quantity, discount = 'level' }: NewLine): CartLine {
  const stock = unitsInStock(item);
  const first = !isService(item) && stock > 0.01 && stock < 1 ? stock : 1;
  const line: CartLine = {
    ...item,
    ...marksFor(item, head),
    pjjumlah: '',
    hargacom: level,
    pjharga: 0,
    pjsubtotal: 0,
    pjdiskon: '',
    pjdiskontext: '',
    pjtotal: 0,
    tuslah: settings.stgtuslah || 0,
    embalaser: settings.stgemba || 0,
    pjkonversi: item.sodhasilkonversi ?? 0,
    pjhasilkonversi: item.sodhasilkonversi ?? 0,
    pjhargabeli: item.hrgbeli ?? 0,
    pjhpp: item.hrgpp ?? 0,
    satuan: JSON.stringify(units),
    hitung: 1,
    ket: '',
    noresep: '',
    pjnobatch: '',
    poin: !head ? '0' : isMixtureHead(head) ? '3' : '2',
  };
  return priceLine(line, { quantity: quantity ?? first, discount });
}
