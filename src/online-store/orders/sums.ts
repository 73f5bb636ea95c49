import { readAmount, readNumber } from '#/core/format/numbers';

import type { Order } from './documents';

/** How an order was paid; a part of it may come from the customer's wallet. */
export function getMetodeBayar({ pjmetodebayar, pjdompi }: Pick<Order, 'pjmetodebayar' | 'pjdompi'>): string {
  const wallet = pjdompi === null ? NaN : Number(pjdompi);
  if (pjmetodebayar === 'Dompi') return 'Dompi';
  if (wallet === 0) return pjmetodebayar ?? '';
  return wallet > 0 ? `Dompi & ${pjmetodebayar}` : '';
}

type Paid = Pick<Order, 'pjsoaid' | 'pjongkir' | 'pjnominalpromo' | 'pjbayar'> & {
  obat: ({ pjdhargajual: Order['pjongkir']; pjdjumlah: Order['pjongkir'] } | null)[] | null;
};

/** What an order comes to; not-a-number where an amount is missing. Other platforms see to the shipping themselves. */
export function orderSums({ obat, pjsoaid, pjongkir, pjnominalpromo, pjbayar }: Paid) {
  const goods = obat?.length ? obat.reduce((sum, item) => sum + readNumber(item?.pjdhargajual) * readNumber(item?.pjdjumlah), 0) : NaN;
  const shipping = [0, 9].includes(Number(pjsoaid)) ? readAmount(pjongkir) : 0;
  const promo = readAmount(pjnominalpromo);
  const discount = promo > 0 ? Math.max(0, promo - (readNumber(pjbayar) - goods)) : promo;
  return { goods, shipping, discount, total: goods + shipping - discount };
}
