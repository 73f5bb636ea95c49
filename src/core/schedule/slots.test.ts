import dayjs from 'dayjs';

import { byDay, endsTooEarly, isNow, type Slot } from './slots';

const slot = (day: number, from = '08:00', to = '21:00', allDay = false): Slot => ({ day, from, to, allDay });

// 4 January 2026 is a Sunday
test.each([
  [slot(7), '2026-01-04 07:59', false],
  [slot(7), '2026-01-04 08:00:30', true],
  [slot(7), '2026-01-04 21:00:59', true],
  [slot(7), '2026-01-04 21:01', false],
  [slot(7, '00:00', '00:00', true), '2026-01-04 23:59', true],
  [slot(1), '2026-01-04 12:00', false],
  [slot(1), '2026-01-05 12:00', true],
])('%j at %s: %s', (one, now, expected) => {
  expect(isNow(one, dayjs(now))).toBe(expected);
});

test('a range may be empty, but not end before it begins; a whole day has no end', () => {
  expect([slot(1, '08:00', '08:00'), slot(1, '08:00', '07:59'), slot(1, '08:00', '07:59', true)].map(endsTooEarly)).toEqual([
    false,
    true,
    false,
  ]);
});

test('slots of one day stand together, in their order', () => {
  const [wednesday, monday, evening] = [slot(3), slot(1), slot(3, '19:00', '21:00')];
  expect(byDay([wednesday, monday, evening])).toEqual([
    { day: 3, slots: [wednesday, evening] },
    { day: 1, slots: [monday] },
  ]);
});
