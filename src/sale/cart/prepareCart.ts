import { toCurrency } from '#/core/format/money';
import { pembulatan, readAmount, readNumber } from '#/core/format/numbers';
import type { CartLine } from '#/sale/types';

import { withoutEmptyGroups } from './groups';
import { constrctInRacikanCart } from './keys';
import { isInMixture, isMixtureHead, isPrescriptionHead } from './lines';

/** A line as the server saves it. */
type SavedLine = { [field in keyof CartLine]: CartLine[field] | number | null };

const prices = ['hrgjual1', 'hrgjual2', 'hrgjual3', 'hrgpp', 'pjharga', 'pjhargabeli', 'pjhpp', 'pjsubtotal', 'pjtotal'] as const;

/** Whole rupiah, halves upward. An empty price becomes 0, an absent or unreadable one null. */
function wholePrice(value: unknown): number | null {
  if (value === null || value === '') return 0;
  const number = readNumber(value);
  return Number.isNaN(number) ? null : pembulatan(number, 0);
}

function firstBy<T>(lines: readonly T[], key: (line: T) => string): Map<string, T> {
  const first = new Map<string, T>();
  for (const line of lines) if (!first.has(key(line))) first.set(key(line), line);
  return first;
}

/** The groups of a cart by the keys that their lines share. */
function groupsOf(cart: readonly CartLine[]) {
  const heads = firstBy(cart.filter(isMixtureHead), constrctInRacikanCart);
  const components = firstBy(cart.filter(isInMixture), constrctInRacikanCart);
  const members = firstBy(
    cart.filter((line) => !isPrescriptionHead(line)),
    (line) => line.flaxR,
  );
  return {
    headOf: (line: CartLine) => heads.get(constrctInRacikanCart(line)),
    componentOf: (head: CartLine) => components.get(constrctInRacikanCart(head)),
    memberOf: (head: CartLine) => members.get(head.flaxR),
  };
}

/** A mixture put together in the app has no item of its own: its id is its mark. */
const isOwnMixture = (line: CartLine) => String(line.obatid).includes('racikan');

/**
 * The cart as one flat list for the sale's save: prices in whole rupiah, heads under the stock identity of a real item,
 * components with their total for all units made. Heads with nothing under them are left out.
 */
export function prepareCart(cart: readonly CartLine[]): SavedLine[] {
  const charged = withoutEmptyGroups(cart);
  const lines = charged.map((line) => ({
    ...line,
    ...Object.fromEntries(prices.map((field) => [field, wholePrice(line[field])])),
  }));
  const { headOf, componentOf, memberOf } = groupsOf(lines);
  const identity = ({ obatid, soid, hrgjual1, hrgjual2, hrgjual3, pjhasilkonversi }: CartLine) => ({
    obatid,
    soid,
    hrgjual1,
    hrgjual2,
    hrgjual3,
    pjhasilkonversi,
  });
  return lines.map((line, at): SavedLine => {
    if (isPrescriptionHead(line)) {
      const member = memberOf(line)!;
      const source = isOwnMixture(member) ? componentOf(member)! : member;
      return { ...line, ...identity(source), obatjenis: null, obatkode: 'Resep', pjjumlah: 0 };
    }
    if (isMixtureHead(line)) {
      const source = isOwnMixture(line) ? identity(componentOf(line)!) : { soid: null, hrgjual1: null, hrgjual2: null, hrgjual3: null };
      return { ...line, ...source, obatjenis: null, obatkode: 'Racikan' };
    }
    if (!isInMixture(line)) return line;
    const made = readAmount(headOf(line)?.pjjumlah);
    // rounded once: half a rupiah in each of thirty units would be fifteen that nobody has paid
    return { ...line, pjtotal: pembulatan(made * readAmount(charged[at]!.pjtotal), 0), hrgid: `${line.hrgid}_${line.flax}` };
  });
}

/** The cart for the activity log, one line per row. */
export function getListObatLogV2(cart: readonly CartLine[]): string {
  const lines = withoutEmptyGroups(cart);
  const { headOf, memberOf } = groupsOf(lines);
  const describe = (line: CartLine) => {
    if (isPrescriptionHead(line)) return `${line.obatnama} - 0 ${memberOf(line)?.sonama ?? ''} - 0,00 - 0%`;
    if (isMixtureHead(line)) return `${line.obatnama} - 0  - 0,00 - 0%`;
    const quantity = isInMixture(line) ? pembulatan(readAmount(headOf(line)?.pjjumlah) * readAmount(line.pjjumlah), 4) : line.pjjumlah;
    return `${line.obatnama} - ${quantity} ${line.sonama ?? ''} - ${toCurrency(pembulatan(line.pjharga, 0), 2)} - ${line.pjdiskon ?? ''}%`;
  };
  return lines.map(describe).join(',<br>');
}
