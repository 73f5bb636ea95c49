import { readRecord } from '#/dental/record/record';

import { conditionText } from './conditionText';
import { paint, untouched } from './drawing';
import { colourOf, hueOf } from './shades';
import { teeth } from './teeth';

test.each([
  ['1', 'sou', '16', ['mis', 'cfr'], 'mis-cfr'],
  ['1', 'mis-cfr', '16', [], 'sou'],
  ['1', 'sou', '16', ['mis', 'm'], 'mis-m '],
  ['1', '15 : cfr ; 55 : sou', '15', ['mis'], 'mis'],
  ['1', '15 : cfr ; 55 : rrx', '15', ['mis'], '15 : mis ; 55 : rrx'],
  ['2', 'sou', '15', ['mis'], '15 : mis ; 55 : sou'],
  ['2', '15 : mis ; 55 : sou', '55', ['rrx'], '15 : mis ; 55 : rrx'],
  ['2', '15 : mis ; 55 : rrx', '15', [], '15 : sou ; 55 : rrx'],
  ['2', 'cfr', '55', ['rrx'], '15 : cfr ; 55 : rrx'],
  ['2', 'sou', '16', ['cfr'], 'cfr'],
])('chart %s, "%s" before: tooth %s with %j gives "%s"', (rmjenisodonto, before, number, codes, after) => {
  const tooth = teeth.find((one) => one.number === number)!;
  expect(conditionText(readRecord({ rmjenisodonto, [tooth.condition]: before }), tooth, codes)).toBe(after);
});

test('a painted surface is cleared before it takes another colour; the whole crown knows only itself', () => {
  const tap = (...taps: [part: 'top' | 'whole', colour: string][]) =>
    taps.reduce((drawing, [part, colour]) => paint(drawing, 'front', part, colour), untouched).colours;
  expect(tap(['top', 'green'], ['top', 'pink']).top).toBeUndefined();
  expect(tap(['top', 'green'], ['top', 'pink'], ['top', 'pink']).top).toBe('pink');
  expect(Object.values(tap(['whole', 'green'], ['top', 'green'], ['whole', 'green'])).filter(Boolean)).toEqual([]);
});

test.each(['#f50057', '#4caf50', '#2196f3', '#ffffff'])('the shades of %s have its hue', (colour) => {
  expect(hueOf(colourOf(hueOf(colour), 100, 50))).toBeCloseTo(hueOf(colour), 0);
});
