import 'dayjs/locale/id';

import dayjs from 'dayjs';

import { type DateValue, getBulanSingkat } from '#/core/format/dates';

/** Day, month, year: the three buttons over a dashboard. */
export type Period = 1 | 2 | 3;

const kinds = { 1: ['day', 'DD MMM'], 2: ['month', 'MMM YY'], 3: ['year', 'YYYY'] } as const;

/** The captions of the last days, months or years, oldest first, ending with the given date's own. */
export function lastPeriods(period: Period, today: DateValue, count = 7): string[] {
  const [unit, pattern] = kinds[period];
  const last = dayjs(today).locale('id');
  return Array.from({ length: count }, (_, index) => last.subtract(count - 1 - index, unit).format(pattern));
}

/** The caption of a day, month or year as a server names it: 2024-01-05, 2024-01, 2024. */
export function periodCaption(period: Period, item: string): string {
  const month = getBulanSingkat(item.slice(5, 7));
  return { 1: `${item.slice(8, 10)} ${month}`, 2: `${month} ${item.slice(2, 4)}`, 3: item }[period];
}

/** The time that a dashboard shows: 05 Januari 2024, Januari 2024, 2024. */
export const periodDate = (period: Period, date: DateValue): string =>
  dayjs(date).locale('id').format({ 1: 'DD MMMM YYYY', 2: 'MMMM YYYY', 3: 'YYYY' }[period]);
