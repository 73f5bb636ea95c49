import { filStatus } from './history';

test.each([
  [[6], [6]],
  [[12], [7, 8, 12]],
  [
    ['3', 1],
    [7, 8, 10, 11, 3],
  ],
  [
    [3, '2'],
    [7, 8, 12, 13, 14, 3],
  ],
  [[3, 3], []],
  [
    [15, 2, 14],
    [7, 8, 12, 13, 14, 15],
  ],
  [[15, 2, 15], [15]],
  [[44], []],
] as [Parameters<typeof filStatus>, number[]][])('status, kind of delivery and status before %j: by way of %j', (order, way) => {
  expect(filStatus(...order)).toEqual(way);
});
