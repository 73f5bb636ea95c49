import { doctorRoutes, outletRoutes } from '../src/app/routes';
import { builtScreens, opening } from '../src/core/navigation/routes';
import { tabs } from '../src/dashboards/tabs/routes';

/** A screen that is built, the way to it, and how to `open` it. */
export type BuiltScreen = { way: string[]; route: [name: string, params: object] };

const homeTabs = Object.fromEntries(tabs.map(({ route, page }) => [route, page]));

/** What an outlet's owner comes to, signing in included. */
export const outletScreens: BuiltScreen[] = [
  ...['roleScreen', 'loginScreen', 'forgotpasswordScreen'].map((name): BuiltScreen => ({ way: [name], route: [name, {}] })),
  ...builtScreens({ ...outletRoutes, screenDashboard: homeTabs }).map((way): BuiltScreen => ({ way, route: ['Home', opening(way)] })),
];

/** What a private doctor comes to. */
export const doctorScreens = builtScreens(doctorRoutes).map((way): BuiltScreen => ({ way, route: ['HomeDokter', opening(way)] }));
