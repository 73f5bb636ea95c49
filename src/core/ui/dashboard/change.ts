import { plainCurrency } from '#/core/format/money';
import { look } from '#/core/ui/look';

/** How a figure has changed: the direction is told by icon and colour alone, the text has no sign. */
export type Change = { icon: 'arrow-up' | 'arrows-alt-h' | 'arrow-down'; warna: string; textLeft: string };

const ways = [
  { icon: 'arrow-down', warna: look.danger },
  { icon: 'arrows-alt-h', warna: look.deep },
  { icon: 'arrow-up', warna: look.go },
] as const;

/** `way` is above zero for a rise, below for a fall; that of the percentage unless told. */
export const changeOf = (percent: number, way = percent): Change => ({
  ...ways[Math.sign(way) + 1]!,
  textLeft: `${plainCurrency(Math.abs(percent), 2)}%`,
});

/** The same where a rise too small to be read, 0,00%, counts as none. */
export const changeAsRead = (percent: number): Change => changeOf(percent, plainCurrency(percent, 2) === '0,00' ? 0 : percent);

/** In percent of what stood there before; 100 where that was nothing. */
export function growth(before: number, now: number): number {
  if (before === 0) return 100 * Math.sign(now);
  return ((now - before) / Math.abs(before)) * 100;
}
