import dayjs from 'dayjs';

export type DateValue = string | number | Date | dayjs.Dayjs;

export interface PickerEntry {
  title: string;
  value: number;
}

const weekdays = ['Minggu', 'Senin', 'Selasa', 'Rabu', 'Kamis', 'Jumat', 'Sabtu'];
const months = ['Januari', 'Februari', 'Maret', 'April', 'Mei', 'Juni', 'Juli', 'Agustus', 'September', 'Oktober', 'November', 'Desember'];
const shortMonths = ['Jan', 'Feb', 'Mar', 'Apr', 'Mei', 'Jun', 'Jul', 'Ags', 'Sep', 'Okt', 'Nov', 'Des'];
const englishMonths = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];

/** Some servers write 0 or 0000-00-00 for no day. */
const isNoDay = (value: DateValue | null | undefined) => !value || (typeof value === 'string' && /^0+(-|$)/.test(value));
const read = (value: DateValue | null | undefined) => dayjs(isNoDay(value) ? null : value);

/** Servers read English month names, whatever language the phone speaks. Nothing for a value that is no date. */
const written = (pattern: string) => (value: DateValue | null | undefined) => {
  const date = read(value).locale('en');
  return date.isValid() ? date.format(pattern) : '';
};

export const tglSpasi = written('DD MMM YYYY');
export const tglDDMMMYYYY = tglSpasi;
export const tglDMY_HM = written('DD MMM YYYY, HH:mm');
export const tglDMY_HMS = written('DD MMM YYYY HH:mm:ss');
export const tglDashymd = written('YYYY-MM-DD');
export const tglDashymd_HMS = written('YYYY-MM-DD HH:mm:ss');
export const tglDashdmy = written('DD - MM - YYYY');
export const tglDashdmy_HMS = written('DD - MM - YYYY HH:mm:ss');
export const tglDashW0 = tglDashdmy;
export const tglSpasiW0 = tglDashdmy;
export const tglDashNoSpace = written('DD-MM-YYYY');
export const jamMntDtk = written('HH:mm:ss');

/** The day that a server's text names: "2025-01-05 08:00:00", "5 Jan 2025" or "05 Jan 2025"; nothing for any other. */
export function readDay(text: string | null | undefined): Date | undefined {
  const [, day, name = '', year] = /^(\d\d?) ([A-Z][a-z]{2}) (\d{4})$/.exec(text?.trim() ?? '') ?? [];
  const parts = year ? [year, englishMonths.indexOf(name) + 1, day] : (text ?? '').slice(0, 10).split('-');
  const [years = 0, month = 0, days = 0] = parts.map(Number);
  const date = new Date(years, month - 1, days);
  // what doesn't exist moves on to another month
  return years > 1900 && date.getMonth() === month - 1 && date.getDate() === days ? date : undefined;
}

/** 5 Jan 2025, as purchasing writes its dates. */
export const tglPendek = (value: Date | string | 0 | null | undefined): string =>
  written('D MMM YYYY')(typeof value === 'string' ? readDay(value) : value);

/** 05 Mei 2024, for people; the month alone as Mei 2024. Nothing for a value that is no date. */
export function tglSingkatID(value: DateValue | null | undefined, { day = true } = {}): string {
  const date = read(value);
  return date.isValid() ? `${day ? `${date.format('DD')} ` : ''}${shortMonths[date.month()]} ${date.year()}` : '';
}

/** Selasa, 5 Maret 2024 */
export function tglKonversiID(value: DateValue): string {
  const date = read(value);
  return date.isValid() ? `${weekdays[date.day()]}, ${date.date()} ${months[date.month()]} ${date.year()}` : '';
}

/** The month name for 1-12, as a number or a text. */
export const getBulan = (month: number | string): string => months[Number(month) - 1] ?? '';
export const getBulanSingkat = (month: number | string): string => shortMonths[Number(month) - 1] ?? '';
/** The month name for 0-11. @unused */
export const getBulan2 = (index: number): string => months[index] ?? '';
/** The English short month name for 0-11. @unused */
export const getBulanShort2 = (index: number): string => englishMonths[index] ?? '';
/** The day name for 1-7, Monday first. */
export const getHariV2 = (day: number): string => ['Senin', 'Selasa', 'Rabu', 'Kamis', "Jum'at", 'Sabtu', 'Minggu'][day - 1] ?? '';

export const shortmonths = (): PickerEntry[] => englishMonths.map((title, index) => ({ title, value: index + 1 }));

/** The years that end with this one, oldest first. */
export function years(count = 200): PickerEntry[] {
  const first = new Date().getFullYear() - count + 1;
  return Array.from({ length: count }, (_, index) => ({ title: String(first + index), value: first + index }));
}

/** Moves the given date itself and returns a copy of it. @unused */
export function tambahTahun(date: Date, count: number): Date {
  date.setFullYear(date.getFullYear() + count);
  return new Date(date);
}

export const getSekarang = (date: DateValue = new Date(), dateOnly = false): string => (dateOnly ? tglDashymd : tglDashymd_HMS)(date);

/** "2024-03-05 14:07:33" as 05 Maret 2024, 14:07 */
export function getTGLFULL(text: string | null | undefined, { bulansingkat = false } = {}): string {
  if (!text || isNoDay(text)) return '';
  const [date = '', time = ''] = text.split(' ');
  const [year, month = '', day] = date.split('-');
  return `${day} ${(bulansingkat ? getBulanSingkat : getBulan)(month)} ${year}, ${time.slice(0, 5)}`;
}

/** "2024-03-05 14:07:33" as 14:07 when that is today, else as 05/03 */
export function getTGLSimpel(text: string): string {
  if (isNoDay(text)) return '';
  const [date = '', time = ''] = text.split(' ');
  const [, month, day] = date.split('-');
  return date === getSekarang(undefined, true) ? time.slice(0, 5) : `${day}/${month}`;
}

/** @unused */
export const cekNo = (number: number): string | number => (number < 10 ? `0${number}` : number);

/** Whole days between two dates, a started day counting in full. */
export const dateDurasi = ({ start, end }: { start: DateValue; end: DateValue }): number =>
  Math.ceil(Math.abs(dayjs(end).diff(start)) / 86_400_000);
