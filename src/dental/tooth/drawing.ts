import type { Tooth } from './teeth';

/** Sides of the page, for every tooth. */
const sides = ['top', 'right', 'bottom', 'left', 'middle'] as const;
export type Side = (typeof sides)[number];
export type Part = Side | 'whole';

/** What is drawn on a tooth, apart from the symbols of its conditions. Unpainted parts have no colour. */
export type Drawing = {
  colours: Partial<Record<Part, string>>;
  hatching: Partial<Record<Part, boolean>>;
  bold: Partial<Record<Part, boolean>>;
};
export const untouched: Drawing = { colours: {}, hatching: {}, bold: {} };
export const isDrawn = (drawing: Drawing) => Object.values(drawing).some((parts) => Object.values(parts).some(Boolean));

const sidesOf = (kind: Tooth['kind']): readonly Side[] => (kind === 'back' ? sides : sides.slice(0, 4));
export const partsOf = (kind: Tooth['kind']): Part[] => [...sidesOf(kind), 'whole'];

/** Paints a part, or clears one that has any colour. The whole crown knows only whether it was itself painted. */
export function paint(drawing: Drawing, kind: Tooth['kind'], part: Part, colour: string): Drawing {
  const painted = drawing.colours[part] ? undefined : colour;
  const parts = part === 'whole' ? partsOf(kind) : [part];
  return { ...drawing, colours: { ...drawing.colours, ...Object.fromEntries(parts.map((one) => [one, painted])) } };
}

export const toggle = (drawing: Drawing, how: 'hatching' | 'bold', part: Part): Drawing => ({
  ...drawing,
  [how]: { ...drawing[how], [part]: !drawing[how][part] },
});
