import { toCurrency } from '#/core/format/money';
import { readAmount } from '#/core/format/numbers';
import type { Id } from '#/core/server/answer';
import { inTime } from '#/core/server/inTime';
import { apiUbahSatuanObat, Refused } from '#/purchasing/api';
import { countHrgPpnMargin, isLeastPrice, plain, rounded, toVerify } from '#/purchasing/arithmetic';
import { levels, type PemVar, type PurchaseHeader, type PurchaseLine, type PurchaseState, type Settings } from '#/purchasing/purchase';

const pricesOf = (sodid: Id): Promise<Partial<PurchaseLine>> =>
  apiUbahSatuanObat(sodid).catch((error) => {
    // no longer sold in that unit
    if (error instanceof Refused) return {};
    throw error;
  });

/** What the outlet sells each unit for. */
type Outlet = Map<string, Partial<PurchaseLine>>;
const pricesIn = async (lines: readonly PurchaseLine[], ask = pricesOf): Promise<Outlet> => {
  const units = [...new Set(lines.map(({ sodid }) => String(sodid)))];
  return new Map(await Promise.all(units.map(async (sodid) => [sodid, await ask(sodid)] as const)));
};

/**
 * The lines of a stored purchase, which doesn't tell what their selling prices were before its costs have raised them. Whoever corrects a
 * cost gets those back that the outlet has now. One that can't be had soon stays as it is: of a long invoice some answer is easily lost, and
 * the verifier is asked about it.
 */
export async function withRaised(cart: PurchaseLine[], header: PurchaseHeader, settings: Settings): Promise<PurchaseLine[]> {
  const mayBeRaised = (line: PurchaseLine) => levels.filter((level) => isLeastPrice(cart, line, level, settings));
  const found = await pricesIn(
    cart.filter((line) => mayBeRaised(line).length),
    (sodid) => inTime(apiUbahSatuanObat(sodid), 5000).catch(() => ({})),
  );
  return cart.map((line) => {
    const raised = mayBeRaised(line).flatMap((level) => {
      const name = `hrgjual${level}` as const;
      // a price that the outlet doesn't use is 0
      const now = readAmount(found.get(String(line.sodid))?.[name] ?? line[name]);
      return now < readAmount(line[name]) ? [[name, now]] : [];
    });
    return raised.length ? countHrgPpnMargin({ ...line, raised: Object.fromEntries(raised) }, header, settings) : line;
  });
}

/**
 * The lines with the selling prices that they would have if the invoice were entered now. One that the outlet has is taken as it is; only
 * those that the goods' cost makes are rounded.
 */
function enteredNow({ cart, pemHeader, pemDetail }: PurchaseState, found: Outlet): PurchaseLine[] {
  const settings = pemDetail.setting_transaksi;
  const lines = cart.map((line) => {
    const now = found.get(String(line.sodid))!;
    const fields = levels.flatMap((level) => [`hrgjual${level}`, `hrgmargin${level}`, `hrgdiskon${level}`] as const);
    const prices = Object.fromEntries(fields.map((name) => [name, now[name] ?? line[name]]));
    const { hrgpp, hrghnappn } = line;
    return { ...countHrgPpnMargin({ ...line, ...prices }, pemHeader, settings), hrgpp, hrghnappn };
  });
  return toVerify(lines, { ...settings, stgpbfbulat: 0 }).map((line) => {
    const next = { ...line };
    for (const name of levels.map((level) => `hrgjual${level}` as const)) {
      const [price, now] = [line[name], found.get(String(line.sodid))![name]].map(readAmount) as [number, number];
      // margins have two decimals: what follows from them may miss the price by a trifle
      next[name] = plain(Math.abs(price - now) <= now / 10_000 ? now : rounded(price, settings));
    }
    return next;
  });
}

const names = { hrgjual: 'Harga Jual', hrgdiskon: 'Diskon Harga Jual' };
const money = (amount: number) => toCurrency(amount, 2);

/** Tells the discounts that bring a price below the cost, whichever of the two lines is booked. */
function losses(cart: readonly PurchaseLine[], lines: [PurchaseLine, PurchaseLine]): string[] {
  const cost = Math.max(...cart.filter(({ sodid }) => String(sodid) === String(lines[0].sodid)).map(({ hrgpp }) => readAmount(hrgpp)));
  return levels.flatMap((level) => {
    const sold = lines.flatMap((line) => {
      const [price, discount] = [readAmount(line[`hrgjual${level}`]), readAmount(line[`hrgdiskon${level}`])];
      const less = price - (price * discount) / 100;
      return price >= cost && less < cost ? [less] : [];
    });
    return sold.length ? [`- ${names.hrgdiskon} ${level} : dijual ${money(Math.min(...sold))}, di bawah HPP ${money(cost)}`] : [];
  });
}

/**
 * Who enters an invoice can't change selling prices: where those of its lines aren't those of now, and weren't typed since it was picked,
 * somebody has changed them, or an earlier verifier has typed them here. Gives the cart with those of now, and whether they `differ`. Tells
 * in words which they are, which of now the goods' cost raises, and which discounts are a loss, once for all batches of an item.
 */
export async function pricesNow(purchase: PurchaseState): Promise<{ cart: PurchaseLine[]; differ: boolean; told: string[] }> {
  const settings = purchase.pemDetail.setting_transaksi;
  const loaded = purchase.pemLogBefore ? (JSON.parse(purchase.pemLogBefore) as PemVar).cart : [];
  const found = await pricesIn(purchase.cart);
  const now = enteredNow(purchase, found);
  let differ = false;
  const items = new Set<string>();
  const cart = purchase.cart.map((line, at) => {
    const next = { ...line };
    const told = levels.flatMap((level) =>
      (['hrgjual', 'hrgdiskon'] as const).flatMap((name) => {
        const field = `${name}${level}` as const;
        if (line[field] !== loaded[at]?.[field]) return [];
        next[field] = now[at]![field];
        if (name === 'hrgjual') next[`hrgmargin${level}`] = now[at]![`hrgmargin${level}`];
        const [before, after] = [readAmount(line[field]), readAmount(next[field])];
        const entered = name === 'hrgjual' ? rounded(after, settings) : after;
        const sold = readAmount(found.get(String(line.sodid))![field] ?? after);
        const rise = name === 'hrgjual' && after > rounded(sold, settings) + 0.01 && `${money(sold)} naik menjadi ${money(after)}`;
        // the server keeps two decimals, and the invoice was rounded when it was picked
        const same = Math.abs(before - entered) <= 0.01;
        differ ||= !same;
        if (same) return rise ? [`- ${names[name]} ${level} : ${rise}`] : [];
        return `- ${names[name]} ${level} : ${money(before)}, sekarang ${rise || money(after)}`;
      }),
    );
    told.push(...losses(purchase.cart, [line, next]));
    if (told.length) items.add([`${line.obatnama} (${line.sonama})`, ...told].join('\n'));
    return next;
  });
  return { cart, differ, told: [...items] };
}
