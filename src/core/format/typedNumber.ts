import { formatIfHasDecimal, toCurrency, toCurrencyv2 } from '#/core/format/money';
import { readAmount, readNumber } from '#/core/format/numbers';

/**
 * How an area reads the numbers its users type:
 * - `point`: "." or "," before the decimals, no thousands, the text stays as typed (the sale's percentages); without a
 *   number it reads as not-a-number;
 * - `amount`: as `point`, but a "." before exactly three digits separates thousands: 5.000 is five thousand, 0.125 an eighth
 *   (the sale's quantities and rupiah);
 * - `comma`: "." separates thousands and "," is the decimal mark (purchasing); other characters are dropped while typing. Where no thousands
 *   can be meant, as in 2.5, "." is one, too: the till takes it so;
 * - `grouped`: as `comma`, with the thousands set apart while typing: 200000 shows 200.000 (the cash drawer);
 * - `mask`: the digits fill from the right with two decimals, 1 7 0 showing 1,70 (money fields).
 */
type NumberMode = 'point' | 'amount' | 'comma' | 'grouped' | 'mask';

interface Rule {
  /** What the field holds after a keystroke. */
  type(text: string): string;
  read(text: string): number;
  /** A value as the field shows it before anyone types. */
  show(value: unknown): string;
}

const readPoint = (text: string) => readNumber(text.replace(',', '.'));

/** 1.250.000 as 1250000. */
export const withoutThousands = (text: string): string =>
  text.trim().replace(/^(-?(?!0\.)\d+)((?:\.\d{3})+)(?!\d)/, (_, first: string, groups: string) => first + groups.replaceAll('.', ''));

const readComma = (text: string) => readAmount(text.replace(/\./g, '').replace(',', '.'));
const hasPoint = (text: string) => /^(\d*\.\d{1,2}|0\.\d+)$/.test(text);

export const typedNumber: Record<NumberMode, Rule> = {
  point: { type: (text) => text, read: readPoint, show: (value) => toCurrencyv2(value, 2) },
  amount: { type: (text) => text, read: (text) => readPoint(withoutThousands(text)), show: (value) => toCurrencyv2(value, 2) },
  comma: {
    type: (text) => text.replace(/[^\d,.]/g, ''),
    read: (text) => (hasPoint(text) ? readAmount(text) : readComma(text)),
    show: (value) => toCurrency(value, 2),
  },
  grouped: { type: groupDigits, read: readComma, show: formatIfHasDecimal },
  mask: { type: formatDigit, read: readComma, show: (value) => formatDigit(toCurrency(value, 2)) },
};

/** Money text whose digits fill from the right; empty for zero. */
export function formatDigit(text: string): string {
  const digits = text.replace(/\D/g, '').replace(/^0+/, '');
  return digits && toCurrency(Number(digits) / 100, 2);
}

function groupDigits(text: string): string {
  const [whole = '', ...fraction] = text.replace(/[^\d,]/g, '').split(',');
  const grouped = whole && toCurrency(whole);
  return fraction.length ? `${grouped || '0'},${fraction.join('').slice(0, 2)}` : grouped;
}
