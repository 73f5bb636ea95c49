import { formatMoney, pembulatan, readNumber } from '#/core/format/numbers';

/** Money as most screens show it: rounded to two decimals first, then written. */
export function toCurrency(value: unknown, decimals = 0, prefix = '', thousands = '.', decimalMark = ','): string {
  return formatMoney(pembulatan(value), decimals, prefix, thousands, decimalMark);
}

/** Money as charts, the sale's prices and activity logs write it, without that first rounding: 0.499 gives "0", not "1". */
export const plainCurrency = (value: unknown, decimals = 0): string => formatMoney(value, decimals);

/** Plain numeric text for editable fields and stored records: 1234.50. */
export function toCurrencyv2(value: unknown, decimals = 0, prefix = '', thousands = '', decimalMark = '.'): string {
  return toCurrency(value, decimals, prefix, thousands, decimalMark);
}

/** What nobody has told, or was reckoned from that, isn't 0. */
export const ifKnown = (value: unknown, write: (value: unknown) => string): string =>
  Number.isNaN(readNumber(value)) ? '-' : write(value);

/** Two decimals when there is a fraction, else none. */
export const formatIfHasDecimal = (value: unknown): string => toCurrency(value, Number.isInteger(readNumber(value) || 0) ? 0 : 2);
