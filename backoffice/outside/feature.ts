/*
 * Answers the app's two map requests, road distance and address look-up, from the small street
 * table. Without a key either is denied in the body of the answer.
 */
import type { Feature } from '@backoffice/server/contract';

import { geocode, placeOf, roadMetres } from './places';

/** Services of others that the app asks directly: maps. */
export default {
  routes: {
    'GET maps/distancematrix/json': ({ query }) => {
      if (!query.key) return { status: 'REQUEST_DENIED', rows: [] };
      const metres = roadMetres(placeOf(query.origins), placeOf(query.destinations));
      // 5000 metres give "5.0 km", "10 min" and a duration value of 625 seconds.
      const element = {
        status: 'OK',
        distance: { text: `${(metres / 1000).toFixed(1)} km`, value: metres },
        duration: { text: `${Math.ceil(metres / 500)} min`, value: Math.round(metres / 8) },
      };
      return { status: 'OK', rows: [{ elements: [element] }] };
    },
    'GET maps/geocode/json': ({ query }) => {
      if (!query.key) return { status: 'REQUEST_DENIED', results: [] };
      const results = geocode(query);
      return { status: results.length ? 'OK' : 'ZERO_RESULTS', results };
    },
  },
} satisfies Feature;
