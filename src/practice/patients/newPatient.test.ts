import { doctorOf, nextNumber, patientsOf, savePatient } from '@backoffice/practice/patients';
import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { plus } from '@backoffice/world/facts';
import { confirmed } from '#/core/device/alert';
import { createGraphClient } from '#/core/server/graphClient';

import { newPatient } from './newPatient';
import { pasienEmpty, type Patient } from './patient';
import { deletePatient } from './savePatient';

jest.mock('#/core/device/alert', () => ({ confirmed: jest.fn() }));
const isSame = jest.mocked(confirmed);

const office = testOffice();
const doctor = () => doctorOf(office.world, '8');
const named = (pasnama: string) => patientsOf(office.world, doctor()).filter((row) => row.pasnama === pasnama);
beforeEach(async () => {
  isSame.mockReset();
  await signInAs(office, 'drratna');
});

/** A form that has just been opened; each call types something more, and saves. */
async function openForm() {
  const client = await createGraphClient();
  let patient = { ...pasienEmpty(), pasrm: nextNumber(office.world, doctor()) };
  const save = newPatient(pasienEmpty());
  return async (typed: Partial<Patient>) => {
    const session = { uid: '8', reg: 'dbdok' };
    const { saved, patient: shown } = await save({ client, session, patient: { ...patient, ...typed } });
    patient = shown;
    return { kind: saved?.kind, patient };
  };
}
const loseAnswer = () => office.trouble({ match: 'pasien-v2/create', does: 'answer-lost' });

test('a patient whose form was left is the same when he is typed in again, and keeps what is left out then', async () => {
  const guardian = { nama_consent: 'Ani', nik_consent: '1', notelp_consent: '0813' };
  const all = { pasnama: 'Sari', nik: '32', bpjs: '0001', alergi: 'Penisilin', wa: '0812', consents: [true, false, false], ...guardian };
  loseAnswer();
  expect(await (await openForm())(all)).toMatchObject({ kind: 'failed' });

  isSame.mockResolvedValue(true);
  const save = await openForm();
  const again = { pasnama: 'Sari Dewi', nik: '32', wa: '0899', nama_consent: 'Ani' };
  office.trouble({ match: 'pasien-v2/update', does: 'lost' });
  await save(again);
  expect(await save({})).toMatchObject({ kind: 'done', patient: { bpjs: '0001', pasid: named('Sari Dewi')[0]!.pasid } });
  expect(isSame).toHaveBeenCalledTimes(1);
  const kept = { pasalergi: 'Penisilin', pasnobpjs: '0001', pasconsent: 1, pennama: 'Ani', pennik: '1', pentelp: '0813' };
  expect(named('Sari Dewi')).toMatchObject([{ ...kept, pastelp: '0899' }]);
  expect(named('Sari')).toHaveLength(0);
});

type Known = ReturnType<typeof patientsOf>[number];
test.each<[string, (known: Known) => Partial<Patient>]>([
  ['his national number', ({ pasnama, pasnoktp }) => ({ pasnama: pasnama.replace(/.$/, 'y'), nik: pasnoktp! })],
  ['his day of birth and phone', ({ pastelp, pastgllahir }) => ({ pasnama: 'Ibu', pastgllahir, wa: pastelp.replace(/^0/, '62') })],
  ['his name and phone', ({ pasnama, pastelp }) => ({ pasnama: pasnama.replace(' ', '  '), wa: pastelp })],
  ['his name and age', ({ pasnama, pastgllahir }) => ({ pasnama, pastgllahir: plus(pastgllahir, 300) })],
])('who has %s is only entered again when the doctor says so', async (_, typed) => {
  const known = patientsOf(office.world, doctor())[4]!;
  const patient = typed(known);
  const save = await openForm();
  isSame.mockResolvedValueOnce(false);
  expect(await save(patient)).toMatchObject({ kind: undefined });
  expect(isSame.mock.calls).toEqual([
    ['Peringatan', expect.stringMatching(`${known.pasnama}, lahir .*, sudah terdaftar dengan No. RM ${known.pasrm}`), expect.anything()],
  ]);

  // who can't be asked about holds nobody up
  office.trouble({ match: 'DokTransaksiPasienList', does: 'lost', times: 9 });
  expect(await save({})).toMatchObject({ kind: 'done' });
  expect(isSame).toHaveBeenCalledTimes(1);
});

test('an answer about known patients that hangs is not waited for long', async () => {
  const { timeout } = AbortSignal;
  const hurry = jest.spyOn(AbortSignal, 'timeout').mockImplementation((ms) => timeout.call(AbortSignal, ms < 60_000 ? 100 : ms));
  office.trouble({ match: 'DokTransaksiPasienList', does: 'late', ms: 3000, times: 9 });
  const { pasnama, pastgllahir } = patientsOf(office.world, doctor())[4]!;
  expect(await (await openForm())({ pasnama, pastgllahir })).toMatchObject({ kind: 'done' });
  expect(isSame).not.toHaveBeenCalled();
  hurry.mockRestore();
});

test('who was deleted is found where he lies', async () => {
  const { pasid, pasnama, pasnoktp, pasrm } = patientsOf(office.world, doctor())[4]!;
  await deletePatient({ ...pasienEmpty(), pasid });
  isSame.mockResolvedValueOnce(false);
  const save = await openForm();
  expect(await save({ pasnama, nik: pasnoktp })).toMatchObject({ kind: undefined });
  expect(isSame).toHaveBeenCalledWith(
    'Peringatan',
    expect.stringContaining(`No. RM ${pasrm}, di daftar pasien "Non Aktif"`),
    expect.anything(),
  );
});

test.each(['the same form', 'another form'])('a son who is typed into %s is told from his father of the same name', async (form) => {
  loseAnswer();
  const save = await openForm();
  await save({ pasnama: 'Joko', pastgllahir: '1967-05-03' });
  isSame.mockResolvedValue(false);
  await (form === 'the same form' ? save : await openForm())({ pasnama: 'Joko', pastgllahir: '1997-05-03' });
  expect(isSame).toHaveBeenCalledWith('Peringatan', expect.stringMatching(/lahir 03 Mei 1967, .* lahir 03 Mei 1997/), expect.anything());
});

test('twins are two patients', async () => {
  const twin = { pasnama: 'By Ny Siti', nik: '32', wa: '0812' };
  loseAnswer();
  await (
    await openForm()
  )({ ...twin, goldarah: 'A' });
  isSame.mockResolvedValue(false);
  const save = await openForm();
  office.trouble({ match: 'pasien-v2/create', does: 'lost' });
  await save({ ...twin, goldarah: 'B' });
  expect(await save({})).toMatchObject({ kind: 'done' });
  expect(named('By Ny Siti')).toMatchObject([{ pasgoldarah: 'A' }, { pasgoldarah: 'B' }]);
  expect(isSame.mock.calls).toEqual([
    ['Peringatan', expect.stringContaining(`By Ny Siti dengan No. RM ${named('By Ny Siti')[0]!.pasrm}`), expect.anything()],
  ]);
});

test('a patient who is typed in again with another national number may be the same', async () => {
  loseAnswer();
  await (
    await openForm()
  )({ pasnama: 'Sari', nik: '32' });
  isSame.mockResolvedValue(true);
  await (
    await openForm()
  )({ pasnama: 'Sari', nik: '33' });
  expect(named('Sari')).toMatchObject([{ pasnoktp: '33' }]);
});

test('a patient is found among hundreds whose numbers hold his, also when the server has dropped a blank behind his name', async () => {
  const save = await openForm();
  loseAnswer();
  await save({ pasnama: 'Sari ', pasrm: '81' });
  const { pasid, pasrm, pastgllahir } = named('Sari ')[0]!;
  savePatient(office.world, doctor(), { pasnama: 'Sari', pasrm, pastgllahir }, pasid);
  for (let count = 0; count < 200; count++) savePatient(office.world, doctor(), { pasnama: 'Budi', pasrm: `81-${count}`, pastgllahir });
  expect(await save({})).toMatchObject({ kind: 'done', patient: { pasid } });
});

test('a save that has come to its end leaves no question behind', async () => {
  loseAnswer();
  const save = await openForm();
  await save({ pasnama: 'Budi', nik: '32' });
  // found again, and corrected
  expect(await save({ nik: '33', alergi: 'Susu' })).toMatchObject({ kind: 'done' });
  expect(named('Budi')).toMatchObject([{ pasnoktp: '33', pasalergi: 'Susu' }]);
  await (
    await openForm()
  )({ pasnama: 'Budi', pastgllahir: '1990-01-01' });
  expect(isSame).not.toHaveBeenCalled();
  expect(named('Budi')).toHaveLength(2);
});

test('the next patient who is typed over one that seemed not to be saved takes nothing from him', async () => {
  loseAnswer();
  const save = await openForm();
  await save({ pasnama: 'Rudi', nik: '32' });
  isSame.mockResolvedValue(false);
  expect(await save({ pasnama: 'Dewi', nik: '33', pasrm: 'B1' })).toMatchObject({ kind: 'done' });
  expect([...named('Rudi'), ...named('Dewi')]).toMatchObject([{ pasnoktp: '32' }, { pasnoktp: '33' }]);
});

test('a newborn whose twin has got the same number on another phone is not taken for him', async () => {
  const twin = { pasnama: 'By Ny Siti', pasrm: '81' };
  const save = await openForm();
  office.trouble({ match: 'pasien-v2/create', does: 'lost' });
  await save({ ...twin, pasjk: 'Perempuan' });
  await (
    await openForm()
  )({ ...twin, pasjk: 'Laki-laki' });
  isSame.mockResolvedValue(true);
  expect(await save({})).toMatchObject({ kind: 'refused' });
});
