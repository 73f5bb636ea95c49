import dayjs from 'dayjs';

import { getHariV2 } from '#/core/format/dates';

/** One time in the week when something is open. */
export type Slot = {
  /** 1 Monday to 7 Sunday. */
  day: number;
  allDay: boolean;
  /** "HH:mm"; both are kept while the slot is open all day. */
  from: string;
  to: string;
};

export const weekdays = [1, 2, 3, 4, 5, 6, 7].map((value) => ({ value, text: getHariV2(value) }));

export const slotText = ({ allDay, from, to }: Slot): string => (allDay ? '24 jam' : `${from} - ${to}`);

/** Whether the slot holds at this moment, the minute of its end included. */
export function isNow({ day, allDay, from, to }: Slot, now = dayjs()): boolean {
  const time = now.format('HH:mm');
  return day === (now.day() || 7) && (allDay || (from <= time && time <= to));
}

export const endsTooEarly = ({ allDay, from, to }: Slot): boolean => !allDay && to < from;

/** In the order in which the days come first; the slots of a day stay in theirs. */
export function byDay<S extends Slot>(slots: readonly S[]): { day: number; slots: S[] }[] {
  const days = [...new Set(slots.map(({ day }) => day))];
  return days.map((day) => ({ day, slots: slots.filter((slot) => slot.day === day) }));
}
