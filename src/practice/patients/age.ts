import dayjs from 'dayjs';

import { tglDashymd } from '#/core/format/dates';

/** Years, months and days, as they are typed. */
export type Age = { tahun: string; bulan: string; hari: string };

export function ageOf(born: string, today = dayjs()): Age {
  if (!born) return { tahun: '', bulan: '', hari: '' };
  const years = today.diff(born, 'year');
  const months = today.subtract(years, 'year').diff(born, 'month');
  const days = today.subtract(years, 'year').subtract(months, 'month').diff(born, 'day');
  return { tahun: String(years), bulan: String(months), hari: String(days) };
}

/** The day of birth of who is that old; an empty part counts as 0. */
export const bornBefore = ({ tahun, bulan, hari }: Age, today = dayjs()): string =>
  tglDashymd(today.subtract(Number(tahun), 'year').subtract(Number(bulan), 'month').subtract(Number(hari), 'day'));
