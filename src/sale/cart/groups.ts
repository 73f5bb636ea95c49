import { readAmount } from '#/core/format/numbers';
import type { CartLine, PricedItem } from '#/sale/types';

import { constrctInCart, constrctInRacikanCart, constrctInResepCart } from './keys';
import { type GroupWord, isInMixture, isMixtureHead, isPrescriptionHead } from './lines';

/** One more than the highest number in use, so that no two groups ever share a mark. */
function nextGroupNumber(cart: readonly CartLine[], word: GroupWord): number {
  const number = (mark: string) => (mark.startsWith(word) ? readAmount(mark.slice(word.length)) : 0);
  return cart.reduce((highest, line) => Math.max(highest, number(line.flax), number(line.flaxR)), 0) + 1;
}

/** The head of a new mixture or prescription: a mixture may lie in a prescription and may come from a template. */
export function newHead(
  cart: readonly CartLine[],
  word: GroupWord,
  { prescription, template }: { prescription?: CartLine | null; template?: Partial<PricedItem> } = {},
): CartLine {
  const number = nextGroupNumber(cart, word);
  const mark = `${word}${number}`;
  return {
    obatid: mark,
    obatkode: mark,
    obatnama: word === 'resep' ? `R${number}` : '',
    katonama: null,
    ...template,
    obatjenis: word.toUpperCase(),
    hrgid: mark,
    flax: mark,
    flaxR: prescription?.flaxR ?? mark,
    poin: word === 'resep' || (template && prescription) ? '2' : '3',
    pjjumlah: '1',
    hargacom: 1,
    hitung: 1,
    pjdiskon: '0',
    pjdiskontext: '0',
    tuslah: '0',
    embalaser: '0',
    subtotal: 0,
    total: 0,
    pjsubtotal: 0,
    pjtotal: 0,
    pjkonversi: 0,
    pjhasilkonversi: 0,
    pjharga: 0,
    pjhargabeli: 0,
    pjhpp: 0,
    ket: '',
    noresep: '',
    pjnobatch: '',
    pjexpired: null,
    ...{ soid: null, sodid: null, sonama: null, satuan: null, sodhasilkonversi: null, stok: null },
    ...{ hrgjual1: null, hrgjual2: null, hrgjual3: null, hrgdiskon1: null, hrgdiskon2: null, hrgdiskon3: null },
    ...{ hrgbeli: null, hrgpp: null, pabnama: null, lokid: null, loknama: null },
  };
}

type Sum = { subtotal: number; total: number };

function sumBy(lines: readonly CartLine[], key: (line: CartLine) => string, value: (line: CartLine) => Sum): Map<string, Sum> {
  const sums = new Map<string, Sum>();
  for (const line of lines) {
    const sum = sums.get(key(line)) ?? { subtotal: 0, total: 0 };
    const { subtotal, total } = value(line);
    sums.set(key(line), { subtotal: sum.subtotal + subtotal, total: sum.total + total });
  }
  return sums;
}

function withSums(
  cart: readonly CartLine[],
  isGroupHead: (line: CartLine) => boolean,
  sumOf: (line: CartLine) => Sum | undefined,
): CartLine[] {
  return cart.map((line) => {
    if (!isGroupHead(line)) return line;
    const { subtotal, total } = sumOf(line) ?? { subtotal: 0, total: 0 };
    return line.subtotal === subtotal && line.total === total ? line : { ...line, subtotal, total };
  });
}

/**
 * The cart with the sums of every head worked out anew: a mixture's is the price of one unit of it, a prescription's
 * counts its mixtures by their quantity. Run it after each change of a line in a group; other lines stay the same objects.
 */
export function groupHeadTotals(cart: readonly CartLine[]): CartLine[] {
  const own = (line: CartLine): Sum => ({ subtotal: readAmount(line.pjsubtotal), total: readAmount(line.pjtotal) });
  const mixtures = sumBy(cart.filter(isInMixture), constrctInRacikanCart, own);
  const priced = withSums(cart, isMixtureHead, (head) => mixtures.get(constrctInRacikanCart(head)));

  const direct = priced.filter((line) => !isPrescriptionHead(line) && !isInMixture(line));
  const prescriptions = sumBy(
    direct,
    (line) => line.flaxR,
    (line) => {
      if (!isMixtureHead(line)) return own(line);
      const quantity = readAmount(line.pjjumlah);
      return { subtotal: readAmount(line.subtotal) * quantity, total: readAmount(line.total) * quantity };
    },
  );
  return withSums(priced, isPrescriptionHead, (head) => prescriptions.get(head.flaxR));
}

/** The cart with that mixture or prescription as it was before. What has come to the other lines meanwhile stays. */
export function withGroupOf(before: readonly CartLine[], cart: readonly CartLine[], head: CartLine): CartLine[] {
  const groupOf = isPrescriptionHead(head) ? constrctInResepCart : constrctInRacikanCart;
  const isOwn = (line: CartLine) => groupOf(line) === groupOf(head);
  const others = new Map(cart.filter((line) => !isOwn(line)).map((line) => [constrctInCart(line), line]));
  const kept = before.flatMap((line) => (isOwn(line) ? line : (others.get(constrctInCart(line)) ?? [])));
  const known = new Set(kept.map(constrctInCart));
  return groupHeadTotals([...kept, ...[...others].filter(([key]) => !known.has(key)).map(([, line]) => line)]);
}

/** The cart without heads that have nothing left under them. */
export function withoutEmptyGroups(cart: readonly CartLine[]): CartLine[] {
  const mixtures = new Set(cart.filter(isInMixture).map(constrctInRacikanCart));
  const filled = cart.filter((line) => !isMixtureHead(line) || mixtures.has(constrctInRacikanCart(line)));
  const prescriptions = new Set(filled.filter((line) => !isPrescriptionHead(line)).map((line) => line.flaxR));
  return filled.filter((line) => !isPrescriptionHead(line) || prescriptions.has(line.flaxR));
}
