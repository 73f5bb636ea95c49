import { changedIn, type Form, readRecord, takeIn, typedMeasure, writeRecord } from './record';

const slots = ['rmfotoA1', 'rmfotoA2', 'rmfotoA3'] as const;
const withPhotos = (names: string) => readRecord(Object.fromEntries(slots.map((slot, at) => [slot, names.split(' ')[at] ?? ''])));

test.each([
  { colleague: 'has a new one where one was deleted here', saved: 'a', here: '', found: 'new', stays: 'new' },
  { colleague: 'has deleted the one before it', saved: 'a b', here: 'a', found: 'b', stays: '' },
  { colleague: 'has deleted another one, and has a new one', saved: 'a b c', here: 'b c', found: 'a c new', stays: 'c new' },
  { colleague: 'has a new one where one is chosen here', saved: 'a', here: 'a', chosen: 1, found: 'a new', stays: 'a new chosen' },
  { colleague: 'sees one whose save had no answer', saved: '', here: '', chosen: 0, found: 'uploaded', stays: 'chosen' },
  { colleague: 'has filled all slots', saved: '', here: '', chosen: 0, found: 'a b c', stays: 'a b c chosen' },
])('photos of a record stay what both have made of them: a colleague $colleague', ({ saved, here, chosen = -1, found, stays }) => {
  const before = withPhotos(saved);
  const photos: Form['photos'] = chosen < 0 ? {} : { [slots[chosen]!]: 'chosen' };
  const form = { record: withPhotos(here), saved: before, sent: before, contested: [], photos, uploaded: { chosen: 'uploaded' } };
  const now = { ...form, ...takeIn(form, withPhotos(found)) };
  expect([...slots.flatMap((slot) => now.photos[slot] || now.record[slot] || []), now.photos.A4].join(' ').trim()).toBe(stays);
});

test.each([
  ['155', '155', '155'],
  ['52,5', '52,5', '52.5'],
  ['65.25', '65,25', '65.25'],
  ['170,', '170,', '170'],
  ['1755', '175', '175'],
  ['', '', ''],
])('a weight that is typed as "%s" shows "%s" and is sent as "%s"; the server may fill up its decimals', (typed, shown, sent) => {
  const text = [...typed].reduce((before, key) => typedMeasure(before + key), '');
  const record = { ...readRecord({}), rmberat: text };
  expect([text, writeRecord(record, ['rmberat']).rmberat]).toEqual([shown, sent]);
  const stored = readRecord({ rmberat: sent && Number(sent).toFixed(2) });
  expect([stored.rmberat, changedIn(record, stored)]).toEqual([shown.replace(/,$/, ''), []]);
});
