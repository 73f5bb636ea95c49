/** The decimal number at the start of a text ("12.5 kg" is 12.5, "1,5" is 1); not-a-number when there is none. */
export function readNumber(value: unknown): number {
  const number = typeof value === 'number' ? value : parseFloat(String(value ?? ''));
  return Number.isFinite(number) ? number : NaN;
}

/** As readNumber, with 0 for a value that holds no number. */
export const readAmount = (value: unknown): number => readNumber(value) || 0;

export const within = (value: number, least: number, most: number): number => Math.max(least, Math.min(most, value));

/** Moves the decimal point through the printed digits, so that 1.005 × 100 is 100.5 exactly. */
function movePoint(number: number, places: number): number {
  const [digits, exponent = '0'] = String(number).split('e');
  return Number(`${digits}e${Number(exponent) + places}`);
}

/** Rounds at a decimal place, ties towards positive infinity; 0 for an empty value. */
export function pembulatan(value: unknown, decimals = 2): number {
  const number = readAmount(value);
  return Number.isInteger(number) && decimals >= 0 ? number : movePoint(Math.round(movePoint(number, decimals)), -decimals);
}

/** A reckoned number without the noise of its last digits: 142.08 × 1.5625 is 222, not 222.00000000000003. */
export const withoutNoise = (number: number): number => Number(number.toPrecision(12));

/** The smallest multiple of the step that is not below the value. */
export const pembulatanStg = (value: unknown, step: number): number => Math.ceil(withoutNoise(readNumber(value) / step)) * step;

/** Money text. The sign is decided before the rounding: -0.001 gives "-0". */
export function formatMoney(number: unknown, decimals = 0, prefix = '', thousands = '.', decimalMark = ','): string {
  const value = readAmount(number);
  const [whole = '0', fraction] = Math.abs(value)
    .toFixed(Math.abs(decimals) || 0)
    .split('.');
  const grouped = whole.replace(/\B(?=(\d{3})+$)/g, thousands);
  return prefix + (value < 0 ? '-' : '') + grouped + (fraction ? decimalMark + fraction : '');
}
