/*
 * Stands in for a maps service with a fixed table of streets. Distances are flat: degrees become
 * metres at 111,000 each, plus 30 percent for the road, so 0.01 degrees make 1443 metres.
 */
import { BadRequest } from '@backoffice/server/contract';

type Place = { latitude: number; longitude: number };

/** The streets that the maps service knows, around the shops. */
const streets = `Jl. Malioboro, Yogyakarta|-7.7926|110.3658
Jl. Kaliurang, Sleman|-7.7482|110.3873
Jl. Magelang, Sleman|-7.7503|110.3615
Jl. Godean, Sleman|-7.7716|110.3105
Jl. Parangtritis, Bantul|-7.8423|110.3691
Jl. Wonosari, Bantul|-7.8126|110.4127
Jl. Solo, Sleman|-7.7831|110.4142
Jl. Gejayan, Sleman|-7.7726|110.3901
Jl. Imogiri Timur, Bantul|-7.8541|110.3912
Jl. Wates, Bantul|-7.8049|110.3207`
  .split('\n')
  .map((line) => {
    const [name = '', latitude, longitude] = line.split('|');
    return { name, latitude: Number(latitude), longitude: Number(longitude) };
  });

export function placeOf(text: unknown): Place {
  const [latitude = NaN, longitude = NaN] = String(text).split(',').map(Number);
  // The sum is NaN as soon as either half is, so a missing longitude is refused just like a word.
  if (Number.isNaN(latitude + longitude)) throw new BadRequest(`"${text}" is no place`);
  return { latitude, longitude };
}

/** Roads are longer than the way of a bird. */
export const roadMetres = (from: Place, to: Place): number =>
  Math.round(Math.hypot(from.latitude - to.latitude, from.longitude - to.longitude) * 111_000 * 1.3);

const result = (formatted_address: string, { latitude, longitude }: Place) => ({
  formatted_address,
  geometry: { location: { lat: latitude, lng: longitude } },
});

/** Where an address lies, or what address a place has; nothing far from all streets. */
export function geocode({ address, latlng }: Record<string, unknown>) {
  if (latlng === undefined) {
    const word = String(address).toLowerCase();
    // An empty address matches every street, an unknown one none.
    return streets.filter(({ name }) => name.toLowerCase().includes(word)).map((street) => result(street.name, street));
  }
  const place = placeOf(latlng);
  const [nearest] = streets.toSorted((one, other) => roadMetres(one, place) - roadMetres(other, place));
  const metres = roadMetres(nearest!, place);
  // The house number grows with the distance, one for every 20 metres: 1443 metres give
  // ceil(72.15) + 1 = 74. It goes before the comma that parts street and city, and the answer
  // keeps the place asked for, not the street's.
  return metres > 20_000 ? [] : [result(nearest!.name.replace(',', ` No. ${Math.ceil(metres / 20) + 1},`), place)];
}
