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
    const [tglAwal, tglAkhir] = [tglSpasi(start), tglSpasi(end)];
    const days = Math.round(Math.abs(dayjs(tglAkhir).diff(tglAwal)) / 86_400_000);
    return days > longest ? 'Jarak tanggal tidak boleh lebih dari 1 tahun' : { ...applied, cari, tglAwal, tglAkhir };
  }
  if (Number(tahunawal) > Number(tahunakhir)) return 'tahun periode akhir harus lebih besar';
  // whole years have no months to compare
  if (cari === '3' && tahunawal === tahunakhir && Number(bulanawal) > Number(bulanakhir))
    return 'bulan dan tahun periode akhir harus lebih besar';
  return { ...applied, ...chosen };
}
