import { Accuracy, getCurrentPositionAsync, hasServicesEnabledAsync } from 'expo-location';

import { requestLocationPermission } from './permissions';
import { type Position, PositionError } from './positionError';

/** Where the phone is now. Fails with a PositionError: a position that isn't known is never 0, 0. */
export async function currentPosition(): Promise<Position> {
  if (!(await requestLocationPermission())) throw new PositionError('refused');
  if (!(await hasServicesEnabledAsync())) throw new PositionError('unavailable');
  const waited = new Promise<never>((_, failed) => setTimeout(() => failed(new PositionError('late')), 20_000));
  const { coords } = await Promise.race([getCurrentPositionAsync({ accuracy: Accuracy.High }), waited]).catch((error) => {
    throw error instanceof PositionError ? error : new PositionError('unavailable', String(error));
  });
  return { latitude: coords.latitude, longitude: coords.longitude };
}
