import { stackOf } from '#/core/navigation/stackOf';
import type { Routes } from '#/core/navigation/types';

import { homeRoutes, nestedStacks } from './routeNames';
import { screens } from './screens';

const nested: Routes = {};
for (const [name, entries] of Object.entries(nestedStacks)) {
  const Stack = stackOf(entries, screens);
  nested[name] = () => Stack;
}

/** The home of an outlet's staff: nearly every screen of the app, laid over one another. */
export const HomeRoutes = stackOf(homeRoutes, { ...screens, ...nested }, { presentation: 'transparentModal' });
