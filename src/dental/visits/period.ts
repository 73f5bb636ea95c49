import dayjs from 'dayjs';

import { tglDashymd } from '#/core/format/dates';

export const periods = ['Semua Tanggal', 'Tahun Ini', 'Bulan Ini', 'Hari Ini', 'Pilih Tanggal Sendiri'] as const;
/** A choice, with the ends of the user's own one. */
export type Period = { choice: (typeof periods)[number]; start: Date; end: Date };

export const today = (): Period => ({ choice: 'Hari Ini', start: new Date(), end: new Date() });

export const shown = (day: Date) => dayjs(day).format('DD/MM/YYYY');

/** What the server is asked for; all dates are two empty texts. */
export function spanOf({ choice, start, end }: Period): [from: string, to: string] {
  const unit = { 'Tahun Ini': 'year', 'Bulan Ini': 'month', 'Hari Ini': 'day' } as const;
  if (choice === 'Semua Tanggal') return ['', ''];
  if (choice === 'Pilih Tanggal Sendiri') return [tglDashymd(start), tglDashymd(end)];
  return [tglDashymd(dayjs().startOf(unit[choice])), tglDashymd(dayjs().endOf(unit[choice]))];
}

export function labelOf({ choice, start, end }: Period): string {
  if (choice !== 'Pilih Tanggal Sendiri') return choice;
  return [...new Set([shown(start), shown(end)])].join(' - ');
}
