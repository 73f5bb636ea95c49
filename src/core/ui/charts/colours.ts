import { themeobject } from '#/core/stage/theme';

/** Of a value and what stood there a period before. */
export const changeColour = (before: number, now: number): string =>
  now > before ? themeobject.materialgreen : now < before ? themeobject.materialred : themeobject.main;

/** One colour a bar: the last, which is the current period, has its own. */
export const lastBar = (count: number, colour: string): string[] =>
  Array.from({ length: count }, (_, index) => (index === count - 1 ? colour : themeobject.main));
