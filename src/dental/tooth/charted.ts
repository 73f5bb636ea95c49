import png from '@pdf-lib/upng';

import { type Drawing, type Part, partsOf, type Side } from './drawing';
import figures from './figures.json';
import type { Tooth } from './teeth';

type Point = [x: number, y: number];
type Line = [from: Point, to: Point];

const pointsIn = (shape: string) => [...shape.matchAll(/([\d.]+)[ ,]([\d.]+)/g)].map(([, x, y]): Point => [Number(x), Number(y)]);
const outline = (points: Point[]) => points.map((point, at): Line => [point, points[(at + 1) % points.length]!]);
const between = ([x, y]: Point, [toX, toY]: Point, share: number): Point => [x + (toX - x) * share, y + (toY - y) * share];
/** Points all along the lines, but not their ends. */
const along = (lines: Line[]) => lines.flatMap(([from, to]) => Array.from({ length: 20 }, (_, at) => between(from, to, (at + 1) / 21)));
const middleOf = (points: Point[]) =>
  points.reduce<Point>(([x, y], one) => [x + one[0] / points.length, y + one[1] / points.length], [0, 0]);
/** From inside a shape, a straight way out crosses its outline an odd number of times. */
const isInside = ([x, y]: Point, shape: Line[]) => {
  const crossed = shape.filter(([[fromX, fromY], [toX, toY]]) => {
    return fromY > y !== toY > y && x < fromX + ((toX - fromX) * (y - fromY)) / (toY - fromY);
  });
  return crossed.length % 2 === 1;
};

/**
 * What was drawn on a tooth. Nothing but its picture tells, and that is always made of the same shapes: a look at the places where
 * each of them would be shows which are there. What lies under black can't be seen, and needn't be drawn again.
 */
export function chartedOn(picture: ArrayBuffer, kind: Tooth['kind']): Drawing {
  const image = png.decode(picture);
  const pixels = new Uint8Array(png.toRGBA8(image)[0]!);
  const [, , width = 0, height = 0] = figures.viewBox.split(' ').map(Number);
  const colourAt = ([x, y]: Point) => {
    const at = 4 * (Math.floor((y / height) * image.height) * image.width + Math.floor((x / width) * image.width));
    return [...pixels.subarray(at, at + 3)];
  };
  const light = (colour: number[]) => colour.reduce((sum, part) => sum + part, 0);

  const surfaces = Object.entries(figures[kind].surfaces).map(([side, shape]) => {
    const points = pointsIn(shape);
    const middle = middleOf(points);
    // away from its edges, and from its middle, where symbols cross
    const inside = [0.3, 0.4, 0.5].flatMap((share) => along(outline(points)).map((point) => between(middle, point, share)));
    // all that is drawn over it is black
    const colour = inside.map(colourAt).reduce((lightest, one) => (light(one) > light(lightest) ? one : lightest));
    return { side: side as Side, edges: outline(points), colour };
  });
  /** Whether nearly all of these points are darker than their surface by that share. */
  const areDark = (points: Point[], share: number) => {
    const seen = points.flatMap((point) => {
      const ground = light(surfaces.find(({ edges }) => isInside(point, edges))?.colour ?? []);
      return ground ? 1 - light(colourAt(point)) / ground : [];
    });
    return seen.length > 0 && seen.filter((dark) => dark > share).length > 0.9 * seen.length;
  };
  const shapesOf = (how: 'hatching' | 'bold') => figures[kind][how] as Record<Part, string>;
  const lines = (path: string) => path.split('M').flatMap((line) => (line ? [pointsIn(line) as Line] : []));
  const marks = (isThere: (part: Part) => boolean) => Object.fromEntries(partsOf(kind).map((part) => [part, isThere(part)]));
  const hex = (colour: number[]) => `#${colour.map((part) => part.toString(16).padStart(2, '0')).join('')}`;
  return {
    colours: Object.fromEntries(surfaces.filter(({ colour }) => light(colour) < 3 * 255).map(({ side, colour }) => [side, hex(colour)])),
    hatching: marks((part) => areDark(along(lines(shapesOf('hatching')[part])), 0.1)),
    bold: marks((part) => areDark(along(outline(pointsIn(shapesOf('bold')[part]))), 0.6)),
  };
}
