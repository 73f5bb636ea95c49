import { formatMoney } from '#/core/format/numbers';

/**
 * How high the bars of a chart without a value axis stand, and from where to where they are seen. Fractions don't count,
 * and the range grows from bar to bar: each that reaches its end moves the end a fifth further out.
 */
export function barScale(values: readonly (number | string)[], lowest = 0): { heights: number[]; min: number; max: number } {
  const wholes = values.map((value) => String(value).split('.')[0] ?? '');
  const digits = Math.max(0, ...wholes.map((whole) => whole.length));
  const divisor = 10 ** Math.min(17, Math.max(0, digits - (digits > 3 ? 4 : 1)));
  const heights = wholes.map((whole) => (Number(whole) || 0) / divisor);
  let min = lowest;
  let max = 1;
  for (const height of heights) {
    if (height <= min) min = 1.2 * height;
    if (height >= max) max = 1.2 * height;
  }
  return { heights, min, max };
}

/** Round numbers for a value axis: from at or below the least value, and zero, to at or above the greatest. */
export function axisTicks(values: readonly number[], about = 5): number[] {
  const least = Math.min(0, ...values);
  const greatest = Math.max(least < 0 ? 0 : 1, ...values);
  const rough = (greatest - least) / about;
  const power = 10 ** Math.floor(Math.log10(rough));
  const step = power * ([1, 2, 5].find((nice) => nice * power >= rough) ?? 10);
  const first = Math.floor(least / step);
  return Array.from({ length: Math.ceil(greatest / step) - first + 1 }, (_, index) => (first + index) * step);
}

/** 1.234,5 and, below zero, (1.234,5) */
export function axisNumber(value: number): string {
  const written = formatMoney(Math.abs(value), 1).replace(/,0$/, '');
  return value < 0 ? `(${written})` : written;
}

/** Which of the texts that stand centred at `places` have room between 0 and `width`, from left to right. */
export function withRoom(texts: readonly string[], places: readonly number[], width: number, letter = 6): boolean[] {
  let taken = 0;
  return texts.map((text, index) => {
    const middle = places[index] ?? 0;
    const half = (text.length * letter) / 2;
    if (!text || middle - half < taken || middle + half > width) return false;
    taken = middle + half + letter;
    return true;
  });
}
