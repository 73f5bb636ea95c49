import type { Load, Routes } from './types';

/** Stands for a screen until it is built. */
const notBuilt: Load = () => require('./PlaceholderScreen').PlaceholderScreen;

/** The way to each built screen, from the outermost stack to the screen itself. */
export const builtScreens = (routes: Routes): string[][] =>
  Object.entries(routes).flatMap(([name, entry]) => {
    if (entry === notBuilt) return [];
    return typeof entry === 'function' ? [[name]] : builtScreens(entry).map((way) => [name, ...way]);
  });

/** The parameters with which the outermost route opens the screen at the end of the way. */
export const opening = ([screen, ...way]: string[]): object => ({ screen, ...(way.length > 0 && { params: opening(way) }) });
