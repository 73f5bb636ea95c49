import { doctorRoutes, outletRoutes } from '../src/app/routes';
import { builtScreens, opening } from '../src/core/navigation/routes';
import type { HomeTab } from '../src/core/navigation/TabHome';
import { tabs } from '../src/dashboards/tabs/routes';
import { doctorTabs } from '../src/practice/tabs/routes';

/** A screen that is built, the way to it, and how to `open` it. */
export type BuiltScreen = { way: string[]; route: [name: string, params: object] };

const pagesOf = (home: HomeTab[]) => Object.fromEntries(home.map(({ route, page }) => [route, page]));

/** What an outlet's owner comes to, signing in included. */
export const outletScreens: BuiltScreen[] = [
  ...['roleScreen', 'loginScreen', 'forgotpasswordScreen'].map((name): BuiltScreen => ({ way: [name], route: [name, {}] })),
  ...builtScreens({ ...outletRoutes, screenDashboard: pagesOf(tabs) }).map((way): BuiltScreen => ({ way, route: ['Home', opening(way)] })),
];

/** What a private doctor comes to. */
export const doctorScreens = builtScreens({ ...doctorRoutes, screenDashboardDokter: pagesOf(doctorTabs) }).map((way): BuiltScreen => ({
  way,
  route: ['HomeDokter', opening(way)],
}));
