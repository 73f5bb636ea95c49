export const periodKinds = [
  { title: 'Tanggal', value: 0 },
  { title: 'Bulan', value: 1 },
  { title: 'Tahun', value: 2 },
] as const;

/** Whether a period is two dates, a month or a year. */
export type PeriodKind = (typeof periodKinds)[number];
