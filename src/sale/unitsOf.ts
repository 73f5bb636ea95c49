import type { CartLine, ItemUnit } from '#/sale/types';

/** The units that a line's item is sold in. */
export const unitsOf = (line: Pick<CartLine, 'satuan'>): ItemUnit[] => {
  try {
    return JSON.parse(line.satuan ?? '[]') as ItemUnit[];
  } catch {
    return [];
  }
};
