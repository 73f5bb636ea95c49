import dayjs from 'dayjs';

import { careStatus } from '#/core/format/orderStatus';

type Text = string | null | undefined;

/** What the outlet can do with a home-care order, by its status and the start of its first service. */
export function careAction(
  pjstatus: number | string | null,
  start: Text,
  now: string,
): 'answer' | 'cancel' | 'begin' | 'answer cancelling' | undefined {
  const status = Number(pjstatus);
  if (status === careStatus.unanswered) return 'answer';
  if (status === careStatus.accepted) return start && now >= start ? 'begin' : 'cancel';
  return status === careStatus.cancelUnanswered ? 'answer cancelling' : undefined;
}

/** Whole hours, whichever end comes first. */
export const hoursBetween = (from: Text, to: Text): number => Math.abs(dayjs(to ?? null).diff(dayjs(from ?? null), 'hour')) || 0;
