import type { CartLine, PricedItem } from '#/sale/types';

import { newHead } from './groups';
import { newLine, priceLine } from './lines';

/** Small carts for tests. */
export function item(fields: Partial<PricedItem> = {}): PricedItem {
  const base = {
    obatid: 1,
    obatkode: 'PCT',
    obatnama: 'Paracetamol',
    obatjenis: 'NON KONSINYASI',
    hrgid: 57,
    sodid: 5,
    soid: 1,
    sonama: 'STRIP',
  };
  const prices = {
    hrgjual1: '1000',
    hrgjual2: '900',
    hrgjual3: '800',
    hrgdiskon1: '0',
    hrgdiskon2: '10',
    hrgdiskon3: '0',
    hrgbeli: 700,
    hrgpp: 750,
  };
  return { ...base, ...prices, sodhasilkonversi: 1, stok: 100, ...fields };
}

const units = [
  { obatid: 1, sonama: 'STRIP', sodid: 5, soid: 1, sodhasilkonversi: 1, sodurut: 1 },
  { obatid: 1, sonama: 'BOX', sodid: 6, soid: 2, sodhasilkonversi: 10, sodurut: 2 },
];

/** A line of that item and quantity, with the fields laid over it. */
export function line(
  of: Partial<PricedItem> = {},
  quantity = 1,
  { head, ...fields }: Partial<CartLine> & { head?: CartLine } = {},
): CartLine {
  const made = newLine(item(of), { level: 1, settings: { stgtuslah: 0, stgemba: 0 }, units, head, quantity });
  return { ...priceLine({ ...made, ...fields }), ...fields };
}

export const mixture = (cart: CartLine[], fields: Partial<CartLine> = {}, prescription?: CartLine): CartLine => ({
  ...newHead(cart, 'racikan', { prescription }),
  obatnama: 'Puyer',
  ...fields,
});

export const prescription = (cart: CartLine[], fields: Partial<CartLine> = {}): CartLine => ({ ...newHead(cart, 'resep'), ...fields });
