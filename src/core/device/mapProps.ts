import type { Ref } from 'react';

import type { Point } from '#/core/server/maps';

export type MapHandle = {
  /** Moves there, close enough to see the streets. */
  moveTo: (point: Point) => void;
};

export type MapProps = {
  ref: Ref<MapHandle>;
  /** Where it begins; all of the country without one. */
  start?: Point;
  /** Tells its centre whenever it has come to rest; the middle of the country is nobody's choice. */
  onRest: (centre: Point) => void;
};

/** Degrees from edge to edge. */
export const near = 0.01;
export const country = { latitude: -2.5, longitude: 118, latitudeDelta: 45, longitudeDelta: 45 };
