import { orderStatus, statusCaption, statusIcon } from '#/core/format/orderStatus';
import type { LoggedStep } from '#/core/orders/StatusLog';

type Code = number | string | null | undefined;

const is = orderStatus;
const accepted = [is.unansweredPickup, is.acceptedDelivery];
const collected = [...accepted, is.readyForPickup, is.collected];
const delivered = [...accepted, is.readyForDelivery, is.onItsWay, is.delivered];

const ways: Record<number, number[]> = {
  [is.unansweredDelivery]: [is.unansweredDelivery],
  [is.unansweredPickup]: [is.unansweredDelivery],
  [is.acceptedDelivery]: [is.unansweredDelivery, is.acceptedDelivery],
  [is.acceptedPickup]: [is.unansweredDelivery, is.acceptedDelivery],
  [is.readyForPickup]: [...accepted, is.readyForPickup],
  [is.collected]: collected,
  [is.readyForDelivery]: [...accepted, is.readyForDelivery],
  [is.onItsWay]: [...accepted, is.readyForDelivery, is.onItsWay],
  [is.delivered]: delivered,
  [is.cancelled]: [...accepted, is.cancelled],
};
/** To its end an order comes by way of the counter (1) or a courier (2). */
const finished: Record<number, number[]> = { 1: [...collected, is.finished], 2: [...delivered, is.finished] };

/** The statuses that an order must have gone through, where the server has kept no log. */
export function filStatus(pjstatus: Code, pjjenis?: Code, statusSebelum?: Code): number[] {
  const status = Number(pjstatus);
  // a returned order that was returned before is one all the same
  if (status === is.returned) return [...(Number(statusSebelum) === is.returned ? [] : filStatus(statusSebelum)), is.returned];
  return (status === is.finished ? finished[Number(pjjenis)] : ways[status]) ?? [];
}

export const toStep = (code: number): LoggedStep => ({ icon: statusIcon(code), text: statusCaption(code) });
