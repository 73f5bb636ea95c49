import { stackOf } from '#/core/navigation/stackOf';

import { doctorRoutes } from './routeNames';
import { screens } from './screens';

// the outlets' home has a screen of its own under this name
const { screenDashboardDokter: _, ...shared } = screens;

/** The home of a private doctor. */
export const HomeDokterRoutes = stackOf(doctorRoutes, shared, { presentation: 'transparentModal' });
