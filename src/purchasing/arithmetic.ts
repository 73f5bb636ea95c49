import { toCurrencyv2 } from '#/core/format/money';
import { pembulatanStg, readAmount, readNumber, withoutNoise } from '#/core/format/numbers';
import type { Numeric } from '#/core/server/answer';

import { levels, type PurchaseHeader, type PurchaseLine, type Settings } from './purchase';

/** How a reckoned amount is written into the purchase. */
export type Write = (amount: number) => string;
/** The shortest text that reads back as the same number. */
export const plain: Write = String;
export const fixed2: Write = (amount) => toCurrencyv2(amount, 2);

export type Level = (typeof levels)[number];
type Header = Pick<PurchaseHeader, 'pemodiskon' | 'pemopajak'>;
const is = (setting: Numeric | undefined, value: number) => Number(setting) === value;
const part = (amount: number, percent: Numeric) => (amount * readAmount(percent)) / 100;
/** The one share of a whole, in percent; of nothing there are no shares. */
const percentOf = (amount: number, whole: number) => (whole ? (amount / whole) * 100 : 0);
const between = (low: number, value: number, high: number) => Math.min(Math.max(value, low), high);
const sumOf = (lines: readonly PurchaseLine[]) => lines.reduce((sum, { total }) => sum + readAmount(total), 0);

/** What a line comes to with its quantity, price and discount. */
export function countUbahJumlah<L extends Pick<PurchaseLine, 'hrgbeli' | 'jumlah' | 'diskon'>>(line: L, write: Write = plain) {
  const subtotal = withoutNoise(readAmount(line.hrgbeli) * readAmount(line.jumlah));
  const off = withoutNoise(part(subtotal, line.diskon));
  return { ...line, subtotal: write(subtotal), nominaldiskon: write(off), total: write(withoutNoise(subtotal - off)) };
}

/** What the invoice comes to. The tax is taken after the discount. */
export function countHeadPem(cart: readonly PurchaseLine[], header: Header & Pick<PurchaseHeader, 'pemobiaya'>) {
  const total = sumOf(cart);
  const off = part(total, header.pemodiskon);
  const tax = part(total - off, header.pemopajak);
  return {
    pemototal: fixed2(total),
    pemodiskontext: fixed2(off),
    pemopajaktext: fixed2(tax),
    pemograndtotal: fixed2(total - off + tax + readAmount(header.pemobiaya)),
  };
}

/** What one unit costs after all discounts and the tax, and its price with the tax alone. */
function getHitungHppHnaPpn({ hrgbeli, diskon }: Pick<PurchaseLine, 'hrgbeli' | 'diskon'>, { pemodiskon, pemopajak }: Header) {
  const price = readAmount(hrgbeli);
  const net = price - part(price, diskon);
  const cost = net - part(net, pemodiskon);
  return { hrgpp: withoutNoise(cost + part(cost, pemopajak)), hrghnappn: withoutNoise(price + part(price, pemopajak)) };
}

const marginOn = (base: number, price: number) => (base ? withoutNoise(((price - base) / base) * 100) : 100);
const priceFor = (base: number, margin: number) => withoutNoise(base + part(base, margin));

/** No price may lie at or below the cost: it is raised to one percent above. */
const raises = ({ jual_atau_margin, margin_minus_atau_tidak }: Settings) => is(jual_atau_margin, 1) && !is(margin_minus_atau_tidak, 1);

const hasPrice = ({ hrgbeli }: Pick<PurchaseLine, 'hrgbeli'>) => !Number.isNaN(readNumber(hrgbeli));

/**
 * Costs and selling prices of a line: prices follow their margins, or margins their prices, as the outlet has set it. Both stay
 * while nobody knows what the goods cost. What cost nothing says nothing about a price: that stays, too.
 */
export function countHrgPpnMargin<L extends PurchaseLine>(line: L, header: Header, settings: Settings, write: Write = plain): L {
  const costs = getHitungHppHnaPpn(line, header);
  const known = is(settings.hpp_atau_hnaPpn, 1) ? costs.hrgpp : is(settings.hpp_atau_hnaPpn, 2) ? costs.hrghnappn : undefined;
  const base = hasPrice(line) ? known : undefined;
  const raised: PurchaseLine['raised'] = {};
  const next = { ...line, hrgpp: write(costs.hrgpp), hrghnappn: write(costs.hrghnappn), raised };
  for (const level of levels) {
    const name = `hrgjual${level}` as const;
    let [price, margin] = [readAmount(line.raised?.[name] ?? line[name]), readAmount(line[`hrgmargin${level}`])];
    if (base && is(settings.jual_atau_margin, 2)) price = priceFor(base, margin);
    if (base !== undefined && is(settings.jual_atau_margin, 1)) {
      const tooCheap = price <= base && raises(settings);
      if (tooCheap) raised[name] = price;
      [price, margin] = tooCheap ? [priceFor(base, 1), 1] : [price, marginOn(base, price)];
    }
    Object.assign(next, { [name]: write(price), [`hrgmargin${level}`]: write(margin) });
  }
  return next;
}

/** A price as the outlet rounds it: up to the next multiple of its step. */
export const rounded = (price: number, { stgpbfbulat }: Settings) =>
  readAmount(stgpbfbulat) > 0 ? pembulatanStg(price, readAmount(stgpbfbulat)) : price;

/** A stored line's selling prices, rounded; the margins are those before it. */
export function roundPrices(line: PurchaseLine, settings: Settings): PurchaseLine {
  if (!(readAmount(settings.stgpbfbulat) > 0)) return line;
  const base = readAmount(is(settings.hpp_atau_hnaPpn, 1) ? line.hrgpp : is(settings.hpp_atau_hnaPpn, 2) ? line.hrghnappn : 0);
  const next = { ...line };
  for (const level of levels) {
    const price = readAmount(line[`hrgjual${level}`]);
    if (base) next[`hrgmargin${level}`] = plain(marginOn(base, price));
    next[`hrgjual${level}`] = plain(rounded(price, settings));
  }
  return next;
}

export type SellField = 'hrgmargin' | 'hrgjual' | 'hrgdiskon';

/** What a verifier reckons margins on. */
const baseOf = (line: PurchaseLine, settings: Settings) => readAmount(is(settings.hpp_atau_hnaPpn, 1) ? line.hrgpp : line.hrghnappn);

/**
 * What a verifier types for one of the selling prices. A margin stays as typed; that of a price belongs to the rounded one. Without a cost
 * to reckon on neither changes the other.
 */
export function setSellPrice(
  line: PurchaseLine,
  field: SellField,
  level: Level,
  typed: number,
  settings: Settings,
  base = baseOf(line, settings),
): PurchaseLine {
  if (field === 'hrgdiskon') return { ...line, [`hrgdiskon${level}`]: plain(between(0, typed, 100)) };
  if (!base) return field === 'hrgmargin' ? line : { ...line, [`hrgjual${level}`]: plain(rounded(typed, settings)) };
  const noLoss = is(settings.margin_minus_atau_tidak, 2);
  let [margin, price] = [typed, typed];
  if (field === 'hrgmargin') {
    if (noLoss && margin <= 0) margin = 1;
    price = rounded(priceFor(base, margin), settings);
  } else {
    if (noLoss && price <= base) price = priceFor(base, 1);
    price = rounded(price, settings);
    margin = marginOn(base, price);
  }
  return { ...line, [`hrgmargin${level}`]: plain(margin), [`hrgjual${level}`]: plain(price) };
}

const ofSameUnit = (one: PurchaseLine, other: PurchaseLine) => String(one.sodid) === String(other.sodid);

/** The batches of a line's item that were paid for: what came for nothing goes by them. */
const paidFor = (cart: readonly PurchaseLine[], line: PurchaseLine, settings: Settings) =>
  cart.filter((one) => ofSameUnit(one, line) && baseOf(one, settings));
const baseIn = (cart: readonly PurchaseLine[], line: PurchaseLine, settings: Settings) =>
  baseOf(line, settings) || Math.max(0, ...paidFor(cart, line, settings).map((one) => baseOf(one, settings)));

/** Whether a selling price is the least that the costs of its item's batches allow: they may have raised it. */
export function isLeastPrice(cart: readonly PurchaseLine[], line: PurchaseLine, level: Level, settings: Settings): boolean {
  const dearest = Math.max(0, ...paidFor(cart, line, settings).map((one) => baseOf(one, settings)));
  // the server keeps two decimals
  return raises(settings) && readAmount(line[`hrgjual${level}`]) <= rounded(priceFor(dearest, 1), settings) + 0.01;
}

/**
 * An item has one selling price in each unit, however many batches of it came: the highest, which is no loss on the dearest. Their costs
 * may have given them different ones.
 */
const withOnePrice = (cart: readonly PurchaseLine[], settings: Settings): PurchaseLine[] =>
  cart.map((line) => {
    const paid = paidFor(cart, line, settings);
    if (!paid.length) return line;
    return levels.reduce((next, level) => {
      const priceOf = (one: PurchaseLine) => readAmount(one[`hrgjual${level}`]);
      const highest = Math.max(...paid.map(priceOf));
      return highest === priceOf(line) ? next : setSellPrice(next, 'hrgjual', level, highest, settings, baseIn(cart, line, settings));
    }, line);
  });

/** What a verifier types for one of several batches counts for all of them. */
export function setSellPrices(
  cart: readonly PurchaseLine[],
  index: number,
  field: SellField,
  level: Level,
  typed: number,
  settings: Settings,
): PurchaseLine[] {
  const enter = (line: PurchaseLine, name: SellField, value: number) =>
    setSellPrice(line, name, level, value, settings, baseIn(cart, line, settings));
  const entered = enter(cart[index]!, field, typed);
  const shared = field === 'hrgdiskon' ? field : 'hrgjual';
  const follow = (line: PurchaseLine) => enter(line, shared, readAmount(entered[`${shared}${level}`]));
  const next = cart.map((line, at) => (at === index ? entered : ofSameUnit(line, entered) ? follow(line) : line));
  return field === 'hrgdiskon' ? next : withOnePrice(next, settings);
}

/** A stored purchase as a verifier sees it. */
export const toVerify = (cart: readonly PurchaseLine[], settings: Settings): PurchaseLine[] =>
  withOnePrice(
    cart.map((line) => roundPrices(line, settings)),
    settings,
  );

export type LineField = 'jumlah' | 'hrgbeli' | 'diskon' | 'nominaldiskon';

/** What somebody types for a line: the rest of its amounts and prices follow. */
export function setLineField(line: PurchaseLine, field: LineField, typed: number, header: Header, settings: Settings): PurchaseLine {
  if (field === 'jumlah') return countUbahJumlah({ ...line, jumlah: fixed2(typed > 0 ? typed : 1) });
  if (field === 'hrgbeli' && !typed && !hasPrice(line)) return line;
  if (field === 'hrgbeli') return countHrgPpnMargin(countUbahJumlah({ ...line, hrgbeli: fixed2(typed) }), header, settings);
  const subtotal = readAmount(line.subtotal);
  const next = { ...line };
  if (field === 'diskon') {
    const percent = between(0, typed, 100);
    const off = part(subtotal, percent);
    Object.assign(next, { diskon: plain(percent), nominaldiskon: fixed2(off), total: fixed2(subtotal - off) });
  } else {
    const off = between(0, typed, subtotal);
    Object.assign(next, { diskon: fixed2(percentOf(off, subtotal)), nominaldiskon: plain(off), total: fixed2(subtotal - off) });
  }
  return countHrgPpnMargin(next, header, settings);
}

/** The line in another unit: its quantity and discount percent count there. */
export function setUnit(line: PurchaseLine, soid: PurchaseLine['soid'], unit: Partial<PurchaseLine>, header: Header, settings: Settings) {
  const { jumlah, diskon, pemdonobatch, pemdoexpired } = line;
  const next = { ...line, raised: {}, id: soid, ...unit, jumlah, diskon, pemdonobatch, pemdoexpired };
  return countHrgPpnMargin(countUbahJumlah(next, fixed2), header, settings);
}

export type HeaderField = 'pemodiskon' | 'pemodiskontext' | 'pemopajak' | 'pemopajaktext' | 'pemobiaya';

/** What somebody types for the invoice, with what follows from it. */
export function setHeaderField(header: PurchaseHeader, field: HeaderField, typed: number) {
  const total = readAmount(header.pemototal);
  const next = {
    pemodiskon: readAmount(header.pemodiskon),
    pemodiskontext: readAmount(header.pemodiskontext),
    pemopajak: readAmount(header.pemopajak),
    pemopajaktext: readAmount(header.pemopajaktext),
    pemobiaya: readAmount(header.pemobiaya),
    [field]: typed,
  };
  if (field === 'pemodiskon') {
    next.pemodiskon = between(0, typed, 100);
    next.pemodiskontext = part(total, next.pemodiskon);
  } else if (field === 'pemodiskontext') {
    next.pemodiskontext = between(0, typed, total);
    next.pemodiskon = percentOf(next.pemodiskontext, total);
  }
  const net = total - next.pemodiskontext;
  if (field === 'pemopajaktext') next.pemopajak = percentOf(typed, net);
  else if (field !== 'pemobiaya') next.pemopajaktext = part(net, next.pemopajak);
  const written = Object.entries(next).map(([name, amount]) => [name, fixed2(amount)]);
  return { ...Object.fromEntries(written), pemograndtotal: fixed2(net + next.pemopajaktext + next.pemobiaya) } as Record<
    HeaderField | 'pemograndtotal',
    string
  >;
}
