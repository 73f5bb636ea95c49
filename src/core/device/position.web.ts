import { type Position, PositionError } from './positionError';

const reasons = { 1: 'refused', 2: 'unavailable', 3: 'late' } as const;

export const currentPosition = () =>
  new Promise<Position>((done, failed) =>
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => done({ latitude: coords.latitude, longitude: coords.longitude }),
      (error) => failed(new PositionError(reasons[error.code as 1 | 2 | 3], error.message)),
      { enableHighAccuracy: true, timeout: 20_000 },
    ),
  );
