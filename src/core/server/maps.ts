import { getJson } from '#/core/server/post';
import { APIKEYGMAP, outside } from '#/core/stage/config';

/** The key of the maps and geocoding services. */
export const API_GEOCODING = APIKEYGMAP || '';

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
