import { getJson } from '#/core/server/post';
import { APIKEYGMAP, outside } from '#/core/stage/config';

/** The key of the maps and geocoding services. */
export const API_GEOCODING = APIKEYGMAP || '';

/** A point on the map, in degrees. */
export type Point = { latitude: number; longitude: number };

type Found = { results?: { formatted_address?: string; geometry?: { location?: { lat: number; lng: number } } }[] };

const addressOf = (text = '') => (text.length > 5 ? text : 'Tidak diketahui');

async function geocode(wanted: Record<string, string>) {
  const answer = await getJson<Found>(`${outside.maps}geocode/json?${new URLSearchParams({ ...wanted, key: API_GEOCODING })}`, {
    done: 'any',
  });
  return answer.kind === 'done' ? answer.data.results?.[0] : undefined;
}

/** The address of a point; nothing when it can't be had. */
export async function addressAt({ latitude, longitude }: Point): Promise<string | undefined> {
  const found = await geocode({ latlng: `${latitude},${longitude}` });
  return found && addressOf(found.formatted_address);
}

/** Where an address lies; nothing when it can't be found. */
export async function pointOf(address: string): Promise<(Point & { address: string }) | undefined> {
  const found = await geocode({ address });
  const place = found?.geometry?.location;
  return place && { latitude: place.lat, longitude: place.lng, address: addressOf(found.formatted_address) };
}

type Element = { status: string; distance?: { text: string; value: number }; duration?: { text: string; value: number } };

/** The way by road from one place to another, as the maps service answers it. */
export async function calcDistanceGmaps(
  latitude1: number | string,
  longitude1: number | string,
  latitude2: number | string,
  longitude2: number | string,
): Promise<Element | { status: 'FAIL_RESULTS'; error: unknown } | undefined> {
  const places = new URLSearchParams({
    origins: `${latitude1},${longitude1}`,
    destinations: `${latitude2},${longitude2}`,
    key: API_GEOCODING,
  });
  const answer = await getJson<{ rows?: { elements: Element[] }[] }>(`${outside.maps}distancematrix/json?${places}`, { done: 'any' });
  return answer.kind === 'failed' ? { status: 'FAIL_RESULTS', error: answer.error } : answer.data.rows?.[0]?.elements[0];
}
