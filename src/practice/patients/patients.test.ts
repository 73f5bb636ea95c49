import dayjs from 'dayjs';

import { ageOf, bornBefore } from './age';
import type { PatientRow } from './documents';
import { other, pasienEmpty, patientData, toPatient } from './patient';

const today = dayjs('2026-12-20');

test.each([
  ['2000-03-15', { tahun: '26', bulan: '9', hari: '5' }],
  ['2026-12-20', { tahun: '0', bulan: '0', hari: '0' }],
  ['2024-02-29', { tahun: '2', bulan: '9', hari: '20' }],
])('who was born on %s is %j, and the other way round', (born, age) => {
  expect(ageOf(born, today)).toEqual(age);
  expect(bornBefore(age, today)).toBe(born);
});

test('what is left out of an age counts as nothing', () => {
  expect(bornBefore({ tahun: '5', bulan: '', hari: '10' }, today)).toBe('2021-12-10');
});

test('another guardian is told by his number; one agreement is enough', () => {
  const before = { ...pasienEmpty(), nik_consent: '1', penid: 7 };
  const after = { ...before, consents: [false, true, false] };
  expect(patientData(after)).not.toHaveProperty('penid');
  expect(patientData(after, before)).toMatchObject({ penid: 7, insertpen: 0, pasconsent: 1 });
  expect(patientData({ ...before, nik_consent: '2' }, before)).toMatchObject({ insertpen: 1, pasconsent: 0 });
});

test('a religion typed by hand counts only while it is the chosen one', () => {
  const typed = { ...pasienEmpty(), agama: other, agnama: 'Kejawen' };
  expect(patientData(typed)).toMatchObject({ agid: '0', agnama: 'Kejawen' });
  expect(patientData({ ...typed, agama: { id: '1', nama: 'Islam' } })).toMatchObject({ agid: '1', agnama: '' });
});

test('a server that writes numbers as texts has active patients too', () => {
  const row = { pasid: '800001', pasaktif: '1', pasconsent: '1', penhubungan: '2' } as unknown as PatientRow;
  expect(toPatient(row)).toMatchObject({ pasid: 800001, aktif: true, pasconsent: 1, statussambung: 2 });
});
