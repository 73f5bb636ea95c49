import type { CartLine } from '#/sale/types';

type Keyed = Partial<Pick<CartLine, 'flax' | 'flaxR' | 'obatid' | 'sodid' | 'hrgid'>>;

const key = (...parts: (string | number | null | undefined)[]) => parts.map((part) => part ?? 'null').join('&');

/** Tells one line from another: an item in one unit and price row within one group. */
export const constrctInCart = (line: Keyed) => key(line.flax, line.flaxR, line.obatid, line.sodid, line.hrgid);

/** Shared by the head of a mixture and its members. */
export const constrctInRacikanCart = (line: Keyed) => key(line.flax, line.flaxR);

/** Shared by the head of a prescription and everything in it, mixtures included. */
export const constrctInResepCart = (line: Keyed) => key(line.flaxR);
