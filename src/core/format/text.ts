/** What to do about a failure that nobody can explain. */
export const advice = 'Silakan cek koneksi internet Anda atau silakan hubungi Tim CS Ravika untuk bantuan. Terima kasih';

/** What any request without a usable answer is for people: browsers, phones and servers say it in English. */
export const noAnswer = 'Tidak ada jawaban dari server. Periksa koneksi internet Anda.';

/** Blank: nothing, "", blanks, zero and any text that reads as zero, false, an empty list. */
export function empty(value: unknown): boolean {
  if (value == null || value === false) return true;
  if (Array.isArray(value)) return value.length === 0;
  return (typeof value === 'string' || typeof value === 'number') && Number(value) === 0;
}

/** Keyboards add blanks and capitals as they like, and servers may drop them. */
export const isSameText = (one: string | null, other: string | null): boolean =>
  (one ?? '').trim().toLowerCase() === (other ?? '').trim().toLowerCase();

/** Breaks lines at blanks; a word longer than the width keeps a line of its own. */
export const wordWrap = (text: string, width = 32): string =>
  text.replace(new RegExp(`(?![^\\n]{1,${width}}$)([^\\n]{1,${width}})\\s`, 'g'), '$1\n');

/** Shortens at a blank. A text that has none within reach becomes the suffix alone. */
export function truncate(text: string, maximum: number, suffix = ' ...'): string {
  if (text.length < maximum) return text;
  const start = text.slice(0, Math.max(0, maximum - suffix.length));
  return start.slice(0, Math.max(0, start.lastIndexOf(' '))) + suffix;
}

/** A telephone number as it is dialled: it may be copied with blanks and dashes. */
export const dialled = (text: string): string => text.replace(/[\s-]/g, '');

/** A text as it stands in a page: nothing in it is a tag. */
export const escapeHtml = (text: string): string => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);

const webAddress =
  /^(https?:\/\/)?(([a-z\d]+(-+[a-z\d]+)*\.)+[a-z]{2,}|(\d{1,3}\.){3}\d{1,3})(:\d+)?(\/[-a-z\d%_.~+]*)*(\?[;&a-z\d%_.~+=-]*)?(#[-a-z\d_]*)?$/i;

/** @unused */
export const isValidURL = (text: string): boolean => webAddress.test(text);

export const isValidUsername = (text: string): boolean => /^[a-z]\w{2,29}$/i.test(text);

const hex = () => Math.floor(Math.random() * 16).toString(16);
/** Makes the name of an uploaded file its own: 3fa_0c9. */
export const countRandom = (): string => 'xxx_xxx'.replace(/x/g, hex);
