import dayjs from 'dayjs';

import { tglSingkatID } from '#/core/format/dates';
import type { Point } from '#/core/server/maps';

/** A visit as it is being put together. */
export type Wish = {
  tglTraining: Date;
  /** Hours. */
  durasi: number;
  /** 2 Training, 1 Demo. */
  jenis: number;
  notelp: string;
  alamatInput: string;
  /** The address of the point on the map. */
  alamat: string;
  asal: Point;
  catatan: string;
  biaya_per_jam: number;
  biaya_diskon: number;
  biaya_persentase_diskon: number;
  biaya_jasa: number;
  biaya_persentase_jasa: number;
  /** Without the trainer's way. */
  total: number;
};

/** Begin and end, as the back office reads them. */
export function periodOf({ tglTraining, durasi }: Pick<Wish, 'tglTraining' | 'durasi'>) {
  const start = dayjs(tglTraining);
  return { dari: start.format('YYYY-MM-DD HH:mm'), sampai: start.add(durasi, 'hour').format('YYYY-MM-DD HH:mm') };
}

/** 05 Mei 14:00 */
export const momentText = (at: string): string => `${tglSingkatID(at).slice(0, 6)} ${at.slice(11, 16)}`;
