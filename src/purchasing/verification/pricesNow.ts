import { toCurrency } from '#/core/format/money';
import { readAmount } from '#/core/format/numbers';
import type { Id } from '#/core/server/answer';
import { apiUbahSatuanObat, Refused } from '#/purchasing/api';
import { countHrgPpnMargin, plain, rounded, toVerify } from '#/purchasing/arithmetic';
import { levels, type PemVar, type PurchaseLine, type PurchaseState } from '#/purchasing/purchase';

const pricesOf = (sodid: Id): Promise<Partial<PurchaseLine>> =>
  apiUbahSatuanObat(sodid).catch((error) => {
    // no longer sold in that unit
    if (error instanceof Refused) return {};
    throw error;
  });

/**
 * The lines with the selling prices that they would have if the invoice were entered now. One that the outlet has is taken as it is; only
 * those that the goods' cost makes are rounded.
 */
async function enteredNow({ cart, pemHeader, pemDetail }: PurchaseState): Promise<PurchaseLine[]> {
  const settings = pemDetail.setting_transaksi;
  const units = [...new Set(cart.map(({ sodid }) => String(sodid)))];
  const found = new Map(await Promise.all(units.map(async (sodid) => [sodid, await pricesOf(sodid)] as const)));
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

/**
 * Who enters an invoice can't change selling prices: where those of its lines aren't those of now, and weren't typed since it was picked,
 * somebody has changed them, or an earlier verifier has typed them here. Gives the cart with those of now, and tells in words which they
 * are, once for all batches of an item.
 */
export async function pricesNow(purchase: PurchaseState): Promise<{ cart: PurchaseLine[]; changes: string[] }> {
  const loaded = purchase.pemLogBefore ? (JSON.parse(purchase.pemLogBefore) as PemVar).cart : [];
  const now = await enteredNow(purchase);
  const changes = new Set<string>();
  const cart = purchase.cart.map((line, at) => {
    const next = { ...line };
    const told = levels.flatMap((level) =>
      (['hrgjual', 'hrgdiskon'] as const).flatMap((name) => {
        const field = `${name}${level}` as const;
        if (line[field] !== loaded[at]?.[field]) return [];
        next[field] = now[at]![field];
        if (name === 'hrgjual') next[`hrgmargin${level}`] = now[at]![`hrgmargin${level}`];
        const [before, after] = [readAmount(line[field]), readAmount(next[field])];
        const entered = name === 'hrgjual' ? rounded(after, purchase.pemDetail.setting_transaksi) : after;
        // the server keeps two decimals, and the invoice was rounded when it was picked
        if (Math.abs(before - entered) <= 0.01) return [];
        return `- ${names[name]} ${level} : ${toCurrency(before, 2)}, sekarang ${toCurrency(after, 2)}`;
      }),
    );
    if (told.length) changes.add([`${line.obatnama} (${line.sonama})`, ...told].join('\n'));
    return next;
  });
  return { cart, changes: [...changes] };
}
