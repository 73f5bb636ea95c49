import dayjs from 'dayjs';

import { type DateValue, tglSpasi } from '#/core/format/dates';

/** By year, by month, or between two dates. */
export type GraphOption = '2' | '3' | '4';

/** What the controls of a graph show. */
export type ChosenPeriod = {
  cari: GraphOption;
  bulanawal: string;
  bulanakhir: string;
  tahunawal: string;
  tahunakhir: string;
  /** Today, until a date is picked. */
  start?: DateValue;
  end?: DateValue;
};

/** What a graph is asked for. */
export type GraphPeriod = Omit<ChosenPeriod, 'start' | 'end'> & { tglAwal: string; tglAkhir: string };

export function firstPeriod(): ChosenPeriod {
  const year = dayjs().format('YYYY');
  return { cari: '3', bulanawal: '1', bulanakhir: '12', tahunawal: year, tahunakhir: year };
}

const longest = 365;

/** The period to ask for from now on, or why it stays as it was. */
export function applyPeriod({ start = new Date(), end = new Date(), ...chosen }: ChosenPeriod, applied: GraphPeriod): GraphPeriod | string {
  const { cari, tahunawal, tahunakhir, bulanawal, bulanakhir } = chosen;
  if (cari === '4') {
    const days = Math.abs(dayjs(end).startOf('day').diff(dayjs(start).startOf('day'), 'day'));
    if (days > longest) return 'Jarak tanggal tidak boleh lebih dari 1 tahun';
    return { ...applied, cari, tglAwal: tglSpasi(start), tglAkhir: tglSpasi(end) };
  }
  if (Number(tahunawal) > Number(tahunakhir)) return 'tahun periode akhir harus lebih besar';
  // whole years have no months to compare
  if (cari === '3' && tahunawal === tahunakhir && Number(bulanawal) > Number(bulanakhir))
    return 'bulan dan tahun periode akhir harus lebih besar';
  return { ...applied, ...chosen };
}
