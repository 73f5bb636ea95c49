import AsyncStorage from '@react-native-async-storage/async-storage';

import { pcareVisits } from '@backoffice/practice/bridges';
import { doctorOf, patientsOf, savePatient } from '@backoffice/practice/patients';
import { testOffice } from '@backoffice/server/testOffice';
import type { PatientRow } from '#/practice/patients/documents';
import { type Patient, toPatient } from '#/practice/patients/patient';

import { emptyPcare, pcareRecord, saveVisit } from './visit';

const office = testOffice();
beforeEach(() => AsyncStorage.clear());

const doctor = () => doctorOf(office.world, '8');
/** The first one whom SatuSehat doesn't know: nothing is told there that a test would have to wait for. */
const stored = () => patientsOf(office.world, doctor()).find(({ pasid_satusehat }) => !pasid_satusehat)!;

type Press = { keluhan?: string; row?: object; says?: boolean[]; date?: Date } & Partial<Patient>;

/** The doctor presses the button, answers as he `says`, then with no; gives how many questions there were. */
async function press({ keluhan, row = stored(), says = [], date = new Date(), ...change }: Press = {}): Promise<number> {
  const confirm = jest.fn(() => Promise.resolve(says.shift() ?? false));
  const before = toPatient({ ...row } as unknown as PatientRow);
  const pcare = keluhan ? pcareRecord({ ...emptyPcare, keluhan }, { kdProvider: '0114U163', noKartu: before.bpjs, date }) : undefined;
  const { kunid } = await saveVisit({ uid: '8', patient: { ...before, ...change }, told: { before, tried: [] }, date, pcare, confirm });
  expect(kunid).toBeUndefined();
  return confirm.mock.calls.length;
}

test.each(['{"kunid": 1', 'null'])('a visit that was answered with %s may be there: the next press asks', async (body) => {
  office.trouble({ match: 'kunjungan-v2/create', does: 'answer', body, times: 2 });
  expect(await press()).toBe(0);
  expect(await press()).toBe(2);
  // also when its day was wrong
  expect(await press({ date: new Date(Date.now() - 86_400_000) })).toBe(2);
  // he has found it: whether the next one is another visit, he is asked once
  expect(await press({ says: [false, true] })).toBe(2);
  expect(await press()).toBe(1);
  expect(await press({ says: [true] })).toBe(1);
});

describe('a patient who comes late in the evening', () => {
  const evening = new Date(2027, 6, 21, 23, 40);
  const after = (hours: number) => {
    const date = new Date(evening.getTime() + hours * 3_600_000);
    jest.spyOn(Date, 'now').mockReturnValue(date.getTime());
    return date;
  };
  const insured = () => pcareVisits(office.world).map(({ tglDaftar }) => tglDaftar);
  /** The numbers that the insurer has given the patient's visits. */
  const numbers = () => office.bodies('kunjungan-v2/create').map(({ data }) => data.kunpcareno);
  afterEach(() => jest.restoreAllMocks());

  test('may be there: after midnight that is asked before anything is sent; the next morning’s visit is another one', async () => {
    office.trouble({ match: 'kunjungan-v2/create', does: 'answer-lost' });
    await press({ keluhan: 'Batuk', date: after(0) });
    expect(await press({ keluhan: 'Batuk', date: after(1) })).toBe(2);
    const morning = after(9);
    office.trouble({ match: 'kunjungan-v2/create', does: 'answer', body: { message: 'Server sedang sibuk' } });
    expect(await press({ keluhan: 'Lemas', date: morning, says: [true] })).toBe(1);
    expect(numbers()).toEqual(['A1', 'A2']);
    expect(insured()).toEqual(['21-07-2027', '22-07-2027']);
    // he has said what became of the first one
    expect(await press({ date: evening })).toBe(1);
  });

  test('and isn’t registered then, keeps his number for that day', async () => {
    office.trouble({ match: 'kunjungan-v2/create', does: 'answer', body: { message: 'Server sedang sibuk' }, times: 3 });
    await press({ keluhan: 'Batuk', date: after(0) });
    expect(await press({ keluhan: 'Lemas', date: after(9) })).toBe(1);
    expect(await press({ keluhan: 'Batuk', date: evening })).toBe(1);
    expect(numbers()).toEqual(['A1', 'A2', 'A1']);
  });

  test.each([
    [1, 1],
    [9, 0],
  ])('and is registered, comes again %d hours later: %d questions', async (hours, questions) => {
    await AsyncStorage.setItem('terdaftar-8', JSON.stringify([`${stored().pasid} 2027-07-21 ${evening.getTime()}`]));
    office.trouble({ match: 'kunjungan-v2/create', does: 'answer', body: { message: 'Server sedang sibuk' } });
    expect(await press({ date: after(hours) })).toBe(questions);
  });
});

test('another complaint doesn’t send the insurer a second registration while the first may be there', async () => {
  office.trouble({ match: 'add-pendaftaran-pcare', does: 'answer-lost' });
  await press({ keluhan: 'Batuk' });
  expect(await press({ keluhan: 'Batuk, pilek' })).toBe(1);
  expect(pcareVisits(office.world)).toHaveLength(1);
});

test('a visit leaves alone what a colleague has changed of the patient, and a new guardian has nothing of the one before', async () => {
  const row = stored();
  const { pasid, pasnama, pasrm, pastgllahir } = row;
  const typed = { agid: '0', agnama: 'Kejawen', pasalergi: 'Penisilin', pennik: '1', pentgllahir: '1960-01-01' };
  savePatient(office.world, doctor(), { pasnama, pasrm, pastgllahir, ...typed }, pasid);
  office.trouble({ match: 'kunjungan-v2/create', does: 'answer', body: { message: 'Server sedang sibuk' } });
  await press({ row, nik_consent: '2' });
  expect(stored()).toMatchObject({ pasagama: 'Kejawen', pasalergi: 'Penisilin', pennik: '2', pentgllahir: '' });
});

test('of two patients with one record number, in a list without ids, neither gets the other’s data', async () => {
  office.trouble({ match: 'kunjungan-v2/create', does: 'answer', body: { message: 'Server sedang sibuk' } });
  const { pasid, ...own } = stored();
  const { pasid: _, ...other } = patientsOf(office.world, doctor()).find((one) => one.pasid !== pasid)!;
  office.trouble({ match: 'mobile-pasien', does: 'answer', body: [{ ...other, pasrm: own.pasrm }, own] });
  await press({ wa: '0812' });
  expect(stored()).toMatchObject({ pasid, pasnama: own.pasnama, pasnoktp: own.pasnoktp, pastelp: '0812' });
});

test('a new guardian is made once, also when the visit takes a second press and his number has come in between', async () => {
  office.trouble({ match: 'kunjungan-v2/create', does: 'answer', body: { message: 'Server sedang sibuk' }, times: 2 });
  const row = stored();
  await press({ row, nik_consent: '3' });
  await press({ row, nik_consent: '3', notelp_consent: '0812' });
  expect(office.bodies('pasien-v2/update').map(({ data }) => data.insertpen)).toEqual(['1', '0']);
  expect(stored()).toMatchObject({ pennik: '3', pentelp: '0812' });
});

test('a patient without a record number is sent whole; one who has got another number meanwhile isn’t sent from an old form', async () => {
  office.trouble({ match: 'kunjungan-v2/create', does: 'answer', body: { message: 'Server sedang sibuk' }, times: 2 });
  const { pasid, pasnama, pastgllahir, pasalamat } = stored();
  savePatient(office.world, doctor(), { pasnama, pastgllahir, pasalamat, pasrm: '' }, pasid);
  await press({ wa: '0812' });
  expect(stored()).toMatchObject({ pasnama, pasalamat, pastelp: '0812' });
  await press({ row: { ...stored(), pasrm: '7' }, wa: '0813' });
  expect(office.bodies('pasien-v2/update')).toHaveLength(1);
});
