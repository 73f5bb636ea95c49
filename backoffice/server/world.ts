/** Everything the development back office remembers. Starting over means a new world. */
export class World {
  readonly parts = new Map<symbol, unknown>();

  /** A test names its day, or brings a clock of its own; else it is now. */
  constructor(private readonly day?: string | (() => string)) {}

  get today(): string {
    return this.now.slice(0, 10);
  }

  /** 'YYYY-MM-DD HH:mm:ss' on the outlets' clocks, seven hours ahead of UTC, whatever the machine's zone. */
  get now(): string {
    if (typeof this.day === 'function') return this.day();
    const clock = new Date(Date.now() + 7 * 3_600_000).toISOString().slice(0, 19).replace('T', ' ');
    return this.day ? this.day + clock.slice(10) : clock;
  }
}

/**
 * A part of the world that a feature owns: made from its seed when it is first asked for, the same one afterwards.
 *
 *   export const shifts = part((world) => [{ id: 1, user: users(world)[0] }]);
 *   shifts(world).push(...)
 */
export function part<T>(seed: (world: World) => T): (world: World) => T {
  const key = Symbol();
  return (world) => {
    if (!world.parts.has(key)) world.parts.set(key, seed(world));
    return world.parts.get(key) as T;
  };
}
