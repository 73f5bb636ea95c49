import { empty } from '#/core/format/text';

import type { Order } from './documents';

export type OrderFacts = Pick<
  Order,
  'pjstatus' | 'pjsoaid' | 'pjdelivery' | 'isKomplain' | 'pjnoresi' | 'pjidorderkurir' | 'pjurlkurir' | 'pjfotobuktikirim'
>;

/** What a status button makes of an order. */
const steps: Record<number, string> = {
  8: 'Siap Diantar',
  9: 'Siap Diambil',
  10: 'Sudah Diambil',
  12: 'Sedang Diantar',
  13: 'Sudah Diantar',
};

export type FootAction =
  'chat' | 'accept' | 'reject' | 'see complaint' | 'close complaint' | 'ask to cancel' | 'add proof' | 'see proof' | 'cancel at platform';

/** What the outlet can do with an order, by its status, platform and delivery. */
export function orderActions(order: OrderFacts, { noPickupByHand = false } = {}) {
  const status = Number(order.pjstatus);
  const platform = Number(order.pjsoaid);
  const delivery = Number(order.pjdelivery);
  const at = (...codes: number[]) => codes.includes(status);
  const ownShop = platform === 0;
  const hasComplaint = order.isKomplain !== '' && order.isKomplain !== 0;
  const booked = !empty(order.pjidorderkurir);
  const proof = empty(order.pjfotobuktikirim) ? 'add proof' : 'see proof';

  const foot: [FootAction, boolean][] = [
    ['chat', ownShop],
    ['accept', at(6, 7)],
    ['reject', at(6, 7)],
    ['see complaint', hasComplaint && ownShop],
    ['close complaint', at(33) && ownShop],
    ['ask to cancel', at(8, 9) && ownShop],
    [proof, at(10, 11, 12, 13, 14, 3) && platform === 9],
    ['cancel at platform', at(12) && !ownShop],
  ];
  const offered = (status !== 10 || !noPickupByHand) && (status !== 12 || delivery === 3);
  const hasWaybillField = delivery === 2 && !booked && (at(3) || (status >= 12 && status <= 34 && !at(16, 17, 18, 19)));
  const canTrack = !empty(order.pjnoresi) || (booked && (status >= 12 || at(3)));
  return {
    foot: foot.flatMap(([action, there]) => (there ? [action] : [])),
    step: offered ? steps[status] : undefined,
    /** Only one platform wants to see a photo before an order counts as collected. */
    needsProof: at(10) && platform === 9 && proof === 'add proof',
    showsReason: at(2, 16, 17, 18, 19),
    answersCancelling: at(17, 19) && ownShop,
    waybill: !hasWaybillField ? undefined : at(12, 13) ? ('editable' as const) : ('shown' as const),
    /** How its parcel is followed: on a page of the courier's, by its booking or by its waybill. */
    track: !canTrack ? undefined : order.pjurlkurir ? ('page' as const) : booked ? ('booking' as const) : ('waybill' as const),
  };
}
