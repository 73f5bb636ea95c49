import { stackOf } from '#/core/navigation/stackOf';

import { doctorRoutes, outletRoutes } from './routes';

// screens lie over one another
export const HomeRoutes = stackOf(outletRoutes, { presentation: 'transparentModal' });
export const HomeDokterRoutes = stackOf(doctorRoutes, { presentation: 'transparentModal' });
