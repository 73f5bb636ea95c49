import { SessionWatcher } from '#/sign-in/SessionWatcher';

import { HomeDokterRoutes } from './HomeDokterRoutes';
import { HomeRoutes } from './HomeRoutes';

export const Home = () => (
  <SessionWatcher>
    <HomeRoutes />
  </SessionWatcher>
);

export const HomeDokter = () => (
  <SessionWatcher>
    <HomeDokterRoutes />
  </SessionWatcher>
);
