import dayjs from 'dayjs';

import { tglDashymd } from '#/core/format/dates';

/** Years, months and days, as they are typed. */
export type Age = { tahun: string; bulan: string; hari: string };

export function ageOf(born: string, today = dayjs()): Age {
  if (!born) return { tahun: '', bulan: '', hari: '' };
  let rest = today;
  const whole = (unit: 'year' | 'month' | 'day') => {
    let count = rest.diff(born, unit);
    // 28 February is a month after 30 January, but a month before it is the 28th
    if (count > 0 && rest.subtract(count, unit).isBefore(born)) count -= 1;
    rest = rest.subtract(count, unit);
    return String(count);
  };
  return { tahun: whole('year'), bulan: whole('month'), hari: whole('day') };
}

/** The day of birth of who is that old; an empty part counts as 0. */
export const bornBefore = ({ tahun, bulan, hari }: Age, today = dayjs()): string =>
  tglDashymd(today.subtract(Number(tahun), 'year').subtract(Number(bulan), 'month').subtract(Number(hari), 'day'));
