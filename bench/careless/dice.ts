/** Chance that can be repeated: the same seed gives the same day. */
export function dice(seed: number) {
  let state = seed;
  const roll = () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
  return {
    chance: (of: number) => roll() < of,
    pick: <T>(list: readonly T[]): T => list[Math.floor(roll() * list.length)]!,
    upTo: (most: number) => Math.floor(roll() * most),
  };
}
export type Luck = ReturnType<typeof dice>;
