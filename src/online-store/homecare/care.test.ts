import { careAction, hoursBetween } from './care';

const start = '2027-01-05 09:00:00';

test.each([
  [43, start, '2027-01-01 10:00:00', 'answer'],
  [44, start, '2027-01-05 08:59:59', 'cancel'],
  ['44', start, start, 'begin'],
  [44, undefined, start, 'cancel'],
  [47, start, start, 'answer cancelling'],
  [48, start, start, undefined],
])('at status %s, with a start at %s, %s offers: %s', (status, first, now, action) => {
  expect(careAction(status, first, now)).toBe(action);
});

test.each([
  ['2027-01-05 11:30:00', 2],
  ['2027-01-05 07:00:00', 2],
  [null, 0],
])('from nine to %s are %s hours', (to, hours) => {
  expect(hoursBetween(start, to)).toBe(hours);
});
