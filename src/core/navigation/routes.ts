import type { Routes } from './types';

/** The way to each screen, from the outermost stack to the screen itself. */
export const builtScreens = (routes: Routes): string[][] =>
  Object.entries(routes).flatMap(([name, entry]) =>
    typeof entry === 'function' ? [[name]] : builtScreens(entry).map((way) => [name, ...way]),
  );

/** The parameters with which the outermost route opens the screen at the end of the way, and gives it its own. */
export const opening = ([screen, ...way]: string[], own?: object): object => ({
  screen,
  params: way.length > 0 ? opening(way, own) : own,
});
