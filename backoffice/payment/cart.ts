import { BadRequest } from '@backoffice/server/contract';
import type { World } from '@backoffice/server/world';
import { itemOf, returnStock, stockOf, takeStock } from '@backoffice/world/items';

import type { SaleLine } from './sales';

/** A line of a cart as the app sends it; in a form every value is a text. */
export type SentLine = Record<string, string | number | null | undefined>;

const amount = (value: unknown) => Number(value) || 0;
const text = (value: unknown) => (value == null ? '' : String(value));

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

type Taken = { obatid: string; jumlah: number }[];

/** Takes the cart's items out of the stock, all or none: gives what it took, or the name of an item of which there is too little. */
export function takeCart(world: World, affid: string, gudid: string | number, cart: SentLine[]): Taken | string {
  const wanted = new Map<string, { jumlah: number; slack: number; name: string }>();
  for (const line of cart.filter((one) => !isHead(one))) {
    const one = wanted.get(text(line.obatid)) ?? { jumlah: 0, slack: 0, name: text(line.obatnama) };
    const conversion = amount(line.pjhasilkonversi) * made(cart, line);
    one.jumlah += amount(line.pjjumlah) * conversion;
    // 5 of 12 are sold as 0.42
    one.slack += Number.isInteger(amount(line.pjjumlah)) ? 0 : 0.005 * conversion;
    wanted.set(text(line.obatid), one);
  }
  const taken: Taken = [];
  for (const [obatid, { jumlah, slack, name }] of wanted) {
    const left = itemOf(world, obatid).obatjenis === 'JASA' ? Infinity : stockOf(world, affid, gudid, obatid);
    if (jumlah > left + slack + 1e-6) return name;
    taken.push({ obatid, jumlah: Math.min(jumlah, left) });
  }
  for (const { obatid, jumlah } of taken) takeStock(world, affid, gudid, obatid, jumlah);
  return taken;
}

export function putBack(world: World, affid: string, gudid: string | number, taken: Taken): void {
  for (const { obatid, jumlah } of taken) returnStock(world, affid, gudid, obatid, jumlah);
}

export const storedLines = (cart: SentLine[], gudid: number, uid: number): SaleLine[] =>
  cart.map((line, at) => ({
    pjdid: at + 1,
    obatid: amount(line.obatid),
    soid: amount(line.soid),
    sonama: text(line.sonama),
    pjdnama: text(line.obatnama),
    obatnama: text(line.obatnama),
    pjdjumlah: amount(line.pjjumlah),
    pjdhargabeli: amount(line.pjhargabeli),
    pjdhpp: amount(line.pjhpp),
    pjdhargajual: amount(line.pjharga),
    hargajual: amount(line.pjtotal),
    pjdsubtotal: amount(line.pjsubtotal),
    pjddiskon: amount(line.pjdiskon),
    pjddiskontext: amount(line.pjdiskontext),
    pjdtotal: amount(line.pjtotal),
    pjdtuslah: amount(line.tuslah),
    pjdemba: amount(line.embalaser),
    pjdflax: text(line.flax),
    pjdflaxR: text(line.flaxR),
    pjdhrgid: text(line.hrgid),
    pjdnobatch: text(line.pjnobatch),
    gudid,
    uid,
  }));
