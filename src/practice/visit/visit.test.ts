import AsyncStorage from '@react-native-async-storage/async-storage';

import { pcareVisits } from '@backoffice/practice/bridges';
import { doctorOf, patientsOf, savePatient } from '@backoffice/practice/patients';
import { testOffice } from '@backoffice/server/testOffice';
import { booksOf } from '@backoffice/world/outlets';
import type { PatientRow } from '#/practice/patients/documents';
import { toPatient } from '#/practice/patients/patient';

import { emptyPcare, pcareRecord, saveVisit } from './visit';

const office = testOffice();
jest.spyOn(console, 'log').mockImplementation();
beforeEach(() => AsyncStorage.clear());

const doctor = () => doctorOf(office.world, '8');
const visits = () => booksOf(office.world, doctor()).visits.size;
const stored = (id?: number) => patientsOf(office.world, doctor()).find(({ pasid, pasnobpjs }) => (id ? pasid === id : pasnobpjs))!;
const patientOf = (id?: number) => toPatient({ ...stored(id) } as unknown as PatientRow);

function press({
  keluhan,
  patient = patientOf(),
  ...change
}: { keluhan?: string; patient?: ReturnType<typeof patientOf>; nik_consent?: string } = {}) {
  const confirm = jest.fn(() => Promise.resolve(false));
  const date = new Date();
  const pcare =
    keluhan === undefined ? undefined : pcareRecord({ ...emptyPcare, keluhan }, { kdProvider: '0114U163', noKartu: patient.bpjs, date });
  return saveVisit({ uid: '8', patient: { ...patient, ...change }, before: patient, isStored: false, date, pcare, confirm }).then(
    (saved) => ({
      ...saved,
      questions: confirm.mock.calls.length,
    }),
  );
}

test.each([
  ['half an answer', '{"kunid": 1', 1],
  ['nothing', 'null', 1],
  ['a reason', { status: 0, message: 'Server sedang sibuk' }, 0],
])('after %s the next press asks before it sends the visit, unless that was a refusal', async (_, body, questions) => {
  office.trouble({ match: 'kunjungan-v2/create', does: 'answer', body });
  expect((await press()).kunid).toBeUndefined();
  expect((await press()).questions).toBe(questions);
});

test('another complaint doesn’t send the insurer a second registration while the first may be there', async () => {
  office.trouble({ match: 'add-pendaftaran-pcare', does: 'answer-lost' });
  await press({ keluhan: 'Batuk' });
  const before = visits();
  expect((await press({ keluhan: 'Batuk, pilek' })).questions).toBe(1);
  expect(pcareVisits(office.world)).toHaveLength(1);
  expect(visits()).toBe(before);
});

test('a visit changes nothing of the patient that the doctor didn’t see', async () => {
  const { pasid, pasnama, pasrm, pastgllahir } = stored();
  const typed = { agid: '0', agnama: 'Kejawen', pennik: '1', pentgllahir: '1960-01-01' };
  savePatient(office.world, doctor(), { pasnama, pasrm, pastgllahir, ...typed }, pasid);
  await press({ patient: patientOf(pasid), nik_consent: '2' });
  expect(stored(pasid)).toMatchObject({ pasagama: 'Kejawen', pennik: '2' });
  expect(office.bodies('pasien-v2/update')[0].data).not.toHaveProperty('pentgllahir');
});
