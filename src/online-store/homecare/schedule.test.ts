import { afterDoubtfulSave, asLoaded, changedSlot, type Edited, isSaved, newSlot, removedSlot, toRow, whatIsWrong } from './schedule';

const row = (day: number, from: string, to: string, allDay = false): Edited => asLoaded({ jhid: 1, day, from, to, allDay, jhstatus: 1 });
const added = (day: number, from: string, to: string) => changedSlot(newSlot(), { day, from, to, allDay: false });

const overlap = 'Terdapat jadwal yang bertabrakan pada hari yang sama.';
const backwards = 'Terdapat jadwal yang memiliki jam awal melebihi jam akhir.';

test.each<[string, Edited[], string | undefined]>([
  ['times that touch', [row(1, '08:00', '12:00'), added(1, '12:00', '14:00')], overlap],
  ['the same on two days', [row(1, '08:00', '12:00'), added(2, '12:00', '14:00')], undefined],
  ['one time within another', [row(1, '08:00', '16:00'), added(1, '10:00', '11:00')], overlap],
  ['a whole day beside an hour', [row(1, '00:00', '00:00', true), added(1, '10:00', '11:00')], overlap],
  ['a time past midnight', [added(1, '22:00', '06:00')], backwards],
  ['a time that ends as it starts', [added(1, '08:00', '08:00')], undefined],
  ['a wrong time that was removed', [removedSlot(row(1, '22:00', '06:00')), row(1, '08:00', '09:00')], undefined],
  ['nothing touched', [row(1, '08:00', '12:00')], 'Tidak ada perubahan'],
  ['one added and removed again', [row(1, '08:00', '12:00'), removedSlot(newSlot())], 'Tidak ada perubahan'],
  ['the day that was chosen already', [changedSlot(row(1, '08:00', '12:00'), { day: 1 })], undefined],
])('%s', (_, slots, wrong) => {
  expect(whatIsWrong(slots)).toBe(wrong);
});

test('removed rows are sent too, and what the server holds is known again', () => {
  const slots = [removedSlot(row(3, '08:00', '09:00')), removedSlot(newSlot()), added(1, '08:00', '12:00')];
  expect(slots.map(toRow).map(({ jhid, flag }) => [jhid, flag])).toEqual([
    [1, 0],
    [-1, 0],
    [-1, 2],
  ]);
  const held = { jhid: 7, day: 1, from: '08:00', to: '12:00', allDay: false };
  expect([isSaved(slots, [held]), isSaved(slots, [held, held])]).toEqual([true, false]);
});

test('what a save without an answer has made is changed by the next one, not made again', () => {
  const tried = [removedSlot(row(3, '08:00', '09:00')), added(1, '08:00', '12:00'), added(2, '08:00', '12:00')];
  const held = [1, 2].map((day) => ({ jhid: 6 + day, day, from: '08:00', to: '12:00', allDay: false }));
  const slots = [tried[0]!, changedSlot(tried[1]!, { to: '13:00' }), removedSlot(tried[2]!), added(5, '08:00', '12:00')];
  const idsAndFlags = (now: Edited[]) => now.map(({ jhid, flag }) => [jhid, flag]);
  expect(idsAndFlags(afterDoubtfulSave(slots, tried, held))).toEqual([
    [-1, 0],
    [7, 2],
    [8, 0],
    [-1, 2],
  ]);
  // it never arrived
  const before = asLoaded({ ...held[0]!, jhid: 1, day: 3 });
  expect(afterDoubtfulSave(slots, tried, [before])).toEqual(slots);
  // what was taken back again may have arrived
  expect([false, true].map((doubtful) => whatIsWrong([removedSlot(newSlot())], doubtful))).toEqual(['Tidak ada perubahan', undefined]);
  // a colleague has removed both: the one that was changed here is a new one
  const gone = [row(1, '08:00', '12:00'), changedSlot(row(2, '08:00', '12:00'), { to: '13:00' })];
  expect(idsAndFlags(afterDoubtfulSave(gone, [], []))).toEqual([
    [-1, 0],
    [-1, 2],
  ]);
});
