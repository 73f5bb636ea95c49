import { readAmount, readNumber, withoutNoise } from '#/core/format/numbers';
import { pbfStatus } from '#/core/format/orderStatus';
import type { Numeric } from '#/core/server/answer';

type Amount = Numeric | null;

/** One medicine of an order. What concerns the whole order stands on each of them. */
export type OrderedItem = {
  obatnama?: string | null;
  popdjmlbeli?: Amount;
  popdjmlkirim?: Amount;
  popdharga?: Amount;
  popdketerangan?: string | null;
  popdbatch?: string | null;
  popdexp?: string | null;
  popstatus?: Amount;
  poptotal?: Amount;
  poptotal_invoice?: Amount;
  popkurir?: string | null;
  pjidorderkurir?: string | null;
};

/** Until the wholesaler has confirmed an order, and when he refuses it, what was ordered counts; then what was sent. */
const countsAsOrdered = (popstatus: Amount | undefined) => [0, pbfStatus.unanswered, pbfStatus.refused].includes(readNumber(popstatus));

/** What wasn't sent has no amount. */
export const amountOf = ({ popdjmlbeli, popdjmlkirim }: OrderedItem, popstatus: Amount | undefined): number =>
  readAmount(countsAsOrdered(popstatus) ? popdjmlbeli : popdjmlkirim);

export type PbfOrder = { popstatus?: Amount; popongkir?: Amount; obats: [OrderedItem, ...OrderedItem[]] };

/** What an order comes to; not-a-number where an amount is missing. Once it is confirmed, the invoice says so. */
export function pbfOrderTotals({ popstatus, popongkir, obats }: PbfOrder) {
  const count = withoutNoise(obats.reduce((sum, item) => sum + amountOf(item, popstatus), 0));
  const shipping = readAmount(popongkir);
  const invoice = countsAsOrdered(popstatus) ? 0 : readAmount(obats[0].poptotal_invoice);
  const total = invoice > 0 ? invoice : readNumber(obats[0].poptotal) + shipping;
  return { count, goods: total - shipping, shipping, total };
}
