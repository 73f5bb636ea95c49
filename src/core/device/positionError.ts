export type Position = { latitude: number; longitude: number };

/** Why there is no position, with the numbers that browsers use: 1 refused, 2 unavailable, 3 took too long. */
export class PositionError extends Error {
  readonly code: 1 | 2 | 3;
  constructor(reason: 'refused' | 'unavailable' | 'late', message = '') {
    super(message);
    this.code = reason === 'refused' ? 1 : reason === 'unavailable' ? 2 : 3;
  }
}
