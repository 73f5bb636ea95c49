/** From the left to the right. */
interface Place {
  x: number;
  y: number;
}

const round = (value: number) => Math.round(value * 10) / 10;

/** An SVG path through all places: a soft line that never swings beyond the values it joins. */
export function curve(places: readonly Place[]): string {
  const slopes = places.slice(1).map(({ x, y }, index) => (y - places[index]!.y) / (x - places[index]!.x));
  const tilts = places.map((_, index) => {
    const before = slopes[index - 1] ?? 0;
    const after = slopes[index] ?? 0;
    return before * after > 0 ? Math.sign(after) * Math.min(Math.abs(before), Math.abs(after)) : 0;
  });
  return places
    .map(({ x, y }, index) => {
      const last = places[index - 1];
      if (!last) return `M${round(x)},${round(y)}`;
      const reach = 0.4 * (x - last.x);
      return `C${[last.x + reach, last.y + reach * tilts[index - 1]!, x - reach, y - reach * tilts[index]!, x, y].map(round).join()}`;
    })
    .join('');
}
