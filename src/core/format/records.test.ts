import { arrayGroupByKey, computePercent } from '#/core/format/records';

test('rows are grouped in the order in which their groups appear', () => {
  const rows = [
    { key: 'B', id: 1 },
    { key: 'A', id: 2 },
    { key: 'B', id: 3 },
  ];
  expect(Object.entries(arrayGroupByKey(rows))).toEqual([
    ['B', [rows[0], rows[2]]],
    ['A', [rows[1]]],
  ]);
});

test.each([
  [[1, 1, 1], 0, 34],
  [[3, 0], 1, 0],
  [[0, 0], 0, 0],
  [[5], 0, 100],
  [[7, 93], 0, 7],
])('of %p the row %i has %i percent', (values, index, percent) =>
  expect(computePercent({ data: values.map((jml) => ({ jml })), index, key: 'jml' })).toBe(percent),
);
