import { BadRequest } from '@backoffice/server/contract';
import type { Books, Line } from '@backoffice/world/books';
import { stockOf } from '@backoffice/world/facts';
import { itemOf } from '@backoffice/world/items';

/** A line of a cart as the app sends it; in a form every value is a text. */
export type SentLine = Record<string, string | number | null | undefined>;

export const amount = (value: unknown) => Number(value) || 0;
export const text = (value: unknown) => (value == null ? '' : String(value));

const isMixture = (line: SentLine) => text(line.hrgid).startsWith('racikan');
const isHead = (line: SentLine) => isMixture(line) || text(line.hrgid).startsWith('resep');
const fees = (line: SentLine) => amount(line.tuslah) + amount(line.embalaser);

/** How many units of its mixture a component is for; 1 outside a mixture. */
function made(cart: SentLine[], line: SentLine): number {
  if (!text(line.flax).startsWith('racikan')) return 1;
  const head = cart.find((one) => isMixture(one) && one.flax === line.flax && one.flaxR === line.flaxR);
  if (!head) throw new BadRequest(`line "${line.obatnama}" belongs to no mixture`);
  return amount(head.pjjumlah);
}

/** What the cart comes to: fees of a mixture outside a prescription are paid once, not for each unit. */
export function subtotalOf(cart: SentLine[]): number {
  return cart.reduce((sum, line) => {
    if (isHead(line)) {
      if (amount(line.pjtotal)) throw new BadRequest(`head "${line.obatnama}" has a total of its own`);
      return sum;
    }
    const units = made(cart, line);
    const expected = units * (amount(line.pjharga) * amount(line.pjjumlah) - amount(line.pjdiskontext) + fees(line));
    if (Math.abs(expected - amount(line.pjtotal)) > units * (1 + amount(line.pjjumlah) / 2) + 1) {
      throw new BadRequest(`line "${line.obatnama}" totals ${line.pjtotal}, expected ${expected}`);
    }
    const alone = text(line.flaxR).startsWith('racikan');
    return sum + amount(line.pjtotal) - (alone ? (units - 1) * fees(line) : 0);
  }, 0);
}

/** The cart's goods, without the heads of its groups. */
export function goodsOf(books: Books, gudid: number, cart: SentLine[]): Line[] {
  const left = new Map<number, { stock: number; slack: number }>();
  return cart
    .filter((line) => !isHead(line))
    .map((line) => {
      const { obatid } = itemOf(books, text(line.obatid));
      const [qty, size] = [amount(line.pjjumlah) * made(cart, line), amount(line.pjhasilkonversi)];
      const shelf = left.get(obatid) ?? { stock: stockOf(books, obatid, gudid), slack: 0 };
      // 5 of 12 are sold as 0.42: a trace more than there is
      const slack = shelf.slack + (Number.isInteger(amount(line.pjjumlah)) ? 0 : 0.005 * size * made(cart, line));
      const over = qty * size - shelf.stock;
      const base = over > 0 && over <= slack ? shelf.stock : qty * size;
      left.set(obatid, { stock: shelf.stock - base, slack });
      return { obatid, sodid: amount(line.sodid), qty, base, price: amount(line.pjharga), total: amount(line.pjtotal) };
    });
}
