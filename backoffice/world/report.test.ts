import { dayOf } from './report';

test('days are read in the ways that apps write them, and nothing else', () => {
  expect(['5 Aug 2026', '05 Ags 2026', '2026-08-05', 'Agt 2026', 'Mei 2026'].map(dayOf)).toEqual([
    '2026-08-05',
    '2026-08-05',
    '2026-08-05',
    '2026-08',
    '2026-05',
  ]);
  expect(() => dayOf('5 Xyz 2026')).toThrow('is no day');
});
