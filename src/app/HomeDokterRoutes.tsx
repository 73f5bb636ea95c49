import { stackOf } from '#/core/navigation/stackOf';
import { doctorHome } from '#/dashboards/routes';

import { doctorRoutes } from './routeNames';
import { screens } from './screens';

/** The home of a private doctor. */
export const HomeDokterRoutes = stackOf(doctorRoutes, { ...screens, ...doctorHome }, { presentation: 'transparentModal' });
