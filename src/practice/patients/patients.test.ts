import dayjs from 'dayjs';

import { testOffice } from '@backoffice/server/testOffice';

import { ageOf, bornBefore } from './age';
import { getIdPasienSatuSehat, getPoliBpjs } from './checks';
import type { PatientRow } from './documents';
import { changeData, other, pasienEmpty, type Patient, patientData, toPatient } from './patient';
import { getRm, searchOf } from './savePatient';

const office = testOffice();

const today = dayjs('2026-12-20');

test.each([
  ['2000-03-15', { tahun: '26', bulan: '9', hari: '5' }, today],
  ['2026-12-20', { tahun: '0', bulan: '0', hari: '0' }, today],
  ['2024-02-29', { tahun: '2', bulan: '9', hari: '20' }, today],
  ['2027-01-30', { tahun: '0', bulan: '0', hari: '29' }, dayjs('2027-02-28')],
])('who was born on %s is %j, and the other way round', (born, age, now) => {
  expect(ageOf(born, now)).toEqual(age);
  expect(bornBefore(age, now)).toBe(born);
});

test('what is left out of an age counts as nothing', () => {
  expect(bornBefore({ tahun: '5', bulan: '', hari: '10' }, today)).toBe('2021-12-10');
});

const listed = { pasid: 1, pasrm: '7', pasalergi: '', pastelp: '', agid: '1', pasagama: 'Islam', pennama: 'Ani', pennik: '1', penid: 7 };
const change = (typed: Partial<Patient>, now: object, tried: Partial<Patient>[] = []) => {
  const before = toPatient({ ...listed, pasconsent: 0 } as unknown as PatientRow);
  const told = { before, tried: tried.map((one) => ({ ...before, ...one })) };
  return changeData({ ...before, ...typed }, told, { ...listed, ...now } as unknown as PatientRow);
};

test.each<[string, Parameters<typeof change>, object]>([
  ['a colleague’s change stays', [{ wa: '08' }, { pasalergi: 'Penisilin' }], { pastelp: '08', pasalergi: 'Penisilin' }],
  [
    'nor does one allergy replace another',
    [{ alergi: 'Aspirin, susu' }, { pasalergi: 'Sulfa, Susu' }],
    { pasalergi: 'Sulfa, Susu, Aspirin' },
  ],
  ['what was taken back after a lost answer is taken back', [{}, { pasalergi: 'Susu' }, [{ alergi: 'Susu' }]], { pasalergi: '' }],
  ['but not what a colleague wrote then', [{}, { pasalergi: 'Telur' }, [{ alergi: 'Susu' }]], { pasalergi: 'Telur' }],
  ['a religion goes with its name', [{}, { agid: '0', pasagama: 'Kejawen' }], { agid: '0', agnama: 'Kejawen' }],
  ['another guardian', [{ nik_consent: '2' }, {}], { penid: 7, insertpen: 1 }],
  ['a first guardian without a number', [{ nama_consent: 'Budi' }, { pennama: '', pennik: '', penid: null }], { insertpen: 1 }],
  [
    'a first guardian of whom only the phone is known',
    [
      { nama_consent: '', nik_consent: '', notelp_consent: '08' },
      { pennama: '', pennik: '', penid: null },
    ],
    { insertpen: 1 },
  ],
  [
    'his name, once it is known',
    [
      { nama_consent: 'Budi', nik_consent: '' },
      { pennama: '', pennik: '', penid: 8, pentelp: '08' },
    ],
    { pennama: 'Budi', penid: 8, insertpen: 0 },
  ],
  ['a colleague’s guardian', [{}, { pennama: 'Budi', pennik: '2', penid: 8 }], { pennama: 'Budi', pennik: '2', penid: 8, insertpen: 0 }],
  ['one guardian has nothing of another', [{ notelp_consent: '08' }, { pennama: 'Budi' }], { pennama: 'Ani', pentelp: '08' }],
])('%s', (_, given, sent) => expect(change(...given)).toMatchObject(sent));

test('one agreement is enough', () => {
  expect(patientData({ ...pasienEmpty(), consents: [false, true, false] })).toMatchObject({ pasconsent: 1 });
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

test.each([
  ['"0000', ''],
  ['Service Unavailable', ''],
  ['00012', '00012'],
  ['"RM-12/2026.A"', 'RM-12/2026.A'],
])('a record number answered with %s is "%s"', async (body, number) => {
  office.trouble({ match: 'get-rm', does: 'answer', body });
  expect(await getRm('8')).toBe(number);
});

test.each([
  [{ status: 1 }, undefined],
  [{ status: 1, data: null }, undefined],
  [{ status: 1, data: { total: 1 } }, undefined],
  [{ status: 1, data: { total: 0 } }, ''],
])('SatuSehat’s answer %j makes the patient’s id %j', async (body, id) => {
  office.trouble({ match: 'cari-id-satusehat', does: 'answer', body });
  expect((await getIdPasienSatuSehat('8', pasienEmpty())).id).toBe(id);
});

test.each([
  [{ metaData: { code: 500 }, response: null }, undefined],
  [{ metaData: { code: 200 }, response: { list: [] } }, []],
])('the polis in %j are %j', async (body, polis) => {
  office.trouble({ match: 'get-data-pcare', does: 'answer', body });
  expect(await getPoliBpjs('8')).toEqual(polis);
});

test.each([
  ['\u202a+62 812-2000-0001\u202c', '81220000001'],
  ['Jl. Braga 8122000000', 'Jl. Braga 8122000000'],
  ['000012', '000012'],
])('"%s" is looked for as "%s"', (typed, sent) => expect(searchOf(typed)).toBe(sent));
