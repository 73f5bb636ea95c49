import { statusCaption, statusIcon } from '#/core/format/orderStatus';
import type { LoggedStep } from '#/core/orders/StatusLog';

type Code = number | string | null | undefined;

const ways: Record<number, number[]> = {
  6: [6],
  7: [6],
  8: [6, 8],
  9: [6, 8],
  10: [7, 8, 10],
  11: [7, 8, 10, 11],
  12: [7, 8, 12],
  13: [7, 8, 12, 13],
  14: [7, 8, 12, 13, 14],
  2: [7, 8, 2],
};
/** To its end an order comes by way of the counter (1) or a courier (2). */
const finished: Record<number, number[]> = { 1: [7, 8, 10, 11, 3], 2: [7, 8, 12, 13, 14, 3] };

/** The statuses that an order must have gone through, where the server has kept no log. */
export function filStatus(pjstatus: Code, pjjenis?: Code, statusSebelum?: Code): number[] {
  const status = Number(pjstatus);
  // a returned order that was returned before is one all the same
  if (status === 15) return [...(Number(statusSebelum) === 15 ? [] : filStatus(statusSebelum)), 15];
  return (status === 3 ? finished[Number(pjjenis)] : ways[status]) ?? [];
}

export const toStep = (code: number): LoggedStep => ({ icon: statusIcon(code), text: statusCaption(code) });
