import type { CartLine, ItemUnit } from '#/sale/types';

/** The units that a line's item is sold in. */
export const unitsOf = (line: Pick<CartLine, 'satuan'>): ItemUnit[] => {
  try {
    const units = JSON.parse(line.satuan ?? '[]') as unknown;
    // "false" stands for units that couldn't be had
    return Array.isArray(units) ? units : [];
  } catch {
    return [];
  }
};
