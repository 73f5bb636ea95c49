import { BadRequest, type Feature } from '@backoffice/server/contract';

const place = (text: unknown) => {
  const [latitude = NaN, longitude = NaN] = String(text).split(',').map(Number);
  if (Number.isNaN(latitude + longitude)) throw new BadRequest(`"${text}" is no place`);
  return { latitude, longitude };
};

/** Services of others that the app asks directly: maps. */
export default {
  routes: {
    'GET maps/distancematrix/json': ({ query }) => {
      if (!query.key) return { status: 'REQUEST_DENIED', rows: [] };
      const [from, to] = [place(query.origins), place(query.destinations)];
      const metres = Math.round(Math.hypot(from.latitude - to.latitude, from.longitude - to.longitude) * 111_000 * 1.3);
      const element = {
        status: 'OK',
        distance: { text: `${(metres / 1000).toFixed(1)} km`, value: metres },
        duration: { text: `${Math.ceil(metres / 500)} min`, value: Math.round(metres / 8) },
      };
      return { status: 'OK', rows: [{ elements: [element] }] };
    },
  },
} satisfies Feature;
