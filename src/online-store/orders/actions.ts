import { cancelAsked, cancelUnanswered, orderStatus } from '#/core/format/orderStatus';
import { empty } from '#/core/format/text';

import type { Order } from './documents';

export type OrderFacts = Pick<
  Order,
  'pjstatus' | 'pjsoaid' | 'pjdelivery' | 'isKomplain' | 'pjnoresi' | 'pjidorderkurir' | 'pjurlkurir' | 'pjfotobuktikirim'
>;

/** What a status button makes of an order. */
const steps: Record<number, string> = {
  [orderStatus.acceptedDelivery]: 'Siap Diantar',
  [orderStatus.acceptedPickup]: 'Siap Diambil',
  [orderStatus.readyForPickup]: 'Sudah Diambil',
  [orderStatus.readyForDelivery]: 'Sedang Diantar',
  [orderStatus.onItsWay]: 'Sudah Diantar',
};

export type FootAction =
  'chat' | 'accept' | 'reject' | 'see complaint' | 'close complaint' | 'ask to cancel' | 'add proof' | 'see proof' | 'cancel at platform';

/** What the outlet can do with an order, by its status, platform and delivery. */
export function orderActions(order: OrderFacts, { noPickupByHand = false } = {}) {
  const status = Number(order.pjstatus);
  const platform = Number(order.pjsoaid);
  const delivery = Number(order.pjdelivery);
  const at = (...names: (keyof typeof orderStatus)[]) => names.some((name) => orderStatus[name] === status);
  const ownShop = platform === 0;
  const hasComplaint = order.isKomplain !== '' && order.isKomplain !== 0;
  const booked = !empty(order.pjidorderkurir);
  const proof = empty(order.pjfotobuktikirim) ? 'add proof' : 'see proof';

  const foot: [FootAction, boolean][] = [
    ['chat', ownShop],
    ['accept', at('unansweredDelivery', 'unansweredPickup')],
    ['reject', at('unansweredDelivery', 'unansweredPickup')],
    ['see complaint', hasComplaint && ownShop],
    ['close complaint', at('complaintReturn') && ownShop],
    ['ask to cancel', at('acceptedDelivery', 'acceptedPickup') && ownShop],
    [proof, platform === 9 && at('readyForPickup', 'collected', 'readyForDelivery', 'onItsWay', 'delivered', 'finished')],
    ['cancel at platform', at('readyForDelivery') && !ownShop],
  ];
  const offered = (!at('readyForPickup') || !noPickupByHand) && (!at('readyForDelivery') || delivery === 3);
  const isReady = status >= orderStatus.readyForDelivery || at('finished');
  const hasWaybillField = delivery === 2 && !booked && isReady && status <= orderStatus.complaintClosed && !cancelAsked.includes(status);
  const canTrack = !empty(order.pjnoresi) || (booked && isReady);
  return {
    foot: foot.flatMap(([action, there]) => (there ? [action] : [])),
    step: offered ? steps[status] : undefined,
    /** Only one platform wants to see a photo before an order counts as collected. */
    needsProof: at('readyForPickup') && platform === 9 && proof === 'add proof',
    showsReason: at('cancelled') || cancelAsked.includes(status),
    answersCancelling: cancelUnanswered.includes(status) && ownShop,
    waybill: !hasWaybillField ? undefined : at('readyForDelivery', 'onItsWay') ? ('editable' as const) : ('shown' as const),
    /** How its parcel is followed: on a page of the courier's, by its booking or by its waybill. */
    track: !canTrack ? undefined : order.pjurlkurir ? ('page' as const) : booked ? ('booking' as const) : ('waybill' as const),
  };
}
