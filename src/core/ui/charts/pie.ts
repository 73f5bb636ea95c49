interface Slice {
  /** Its place in the list that was given. */
  index: number;
  /** In turns: from 0 at 12 o'clock, clockwise, to 1. */
  start: number;
  end: number;
}

/** The largest slice comes first; what isn't above 0 has none. */
export function slicesOf(numbers: readonly number[]): Slice[] {
  const sizes = numbers.map((number, index) => ({ index, number })).filter(({ number }) => number > 0);
  const total = sizes.reduce((sum, { number }) => sum + number, 0);
  let end = 0;
  return sizes
    .sort((one, other) => other.number - one.number)
    .map(({ index, number }) => ({ index, start: end, end: (end += number / total) }));
}

export const sliceAt = (slices: readonly Slice[], x: number, y: number): Slice | undefined => {
  const turn = (Math.atan2(x, -y) / (2 * Math.PI) + 1) % 1;
  return slices.find(({ start, end }) => turn >= start && turn < end);
};

/** An SVG path around the origin. */
export function sector(start: number, end: number, radius = 100): string {
  const at = (turn: number) => `${radius * Math.sin(turn)},${-radius * Math.cos(turn)}`;
  const middle = (start + end) / 2;
  const arc = `A${radius},${radius} 0 0 1 `;
  const edge = `${at(start)}${arc}${at(middle)}${arc}${at(end)}Z`;
  // the whole disc has no side
  return end - start > 6.283 ? `M${edge}` : `M0,0L${edge}`;
}

/** The middle of a sector's area; in a large one, where that is close to the pie's own middle, further out. */
export function labelPlace(start: number, end: number, share: number, radius = 100): { x: number; y: number } {
  const angle = end - start;
  const out = [95, 85, 75, 65].findIndex((limit) => share > limit);
  const reach = (radius / angle) * (2 / 3) * (out < 0 ? 1 : 5 - out);
  const u = reach * Math.sin(angle);
  const v = reach * (1 - Math.cos(angle));
  const turned = start - Math.PI / 2;
  return { x: u * Math.cos(turned) - v * Math.sin(turned), y: v * Math.cos(turned) + u * Math.sin(turned) };
}
