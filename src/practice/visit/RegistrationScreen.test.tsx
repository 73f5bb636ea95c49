import { NavigationContext } from '@react-navigation/native';
import { fireEvent, screen, waitFor } from '@testing-library/react-native';

import { busEvents } from '@backoffice/logs/feature';
import { doctorOf, patientsOf } from '@backoffice/practice/patients';
import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { AlertHost } from '#/core/device/alert';
import { draw } from '#/core/fixtures';
import { tglSingkatID } from '#/core/format/dates';
import type { PatientRow } from '#/practice/patients/documents';
import { toPatient } from '#/practice/patients/patient';

import { RegistrationScreen } from './RegistrationScreen';

jest.mock('react-native-safe-area-context', () => jest.requireActual('react-native-safe-area-context/jest/mock').default);

const office = testOffice();

/** The screen with one of the doctor's patients. */
async function register(is: (row: ReturnType<typeof patientsOf>[number]) => boolean) {
  await signInAs(office, 'drratna');
  const row = patientsOf(office.world, doctorOf(office.world, '8')).find(is)!;
  const params = { pasien: toPatient({ ...row } as unknown as PatientRow), flag: 1 };
  const navigation = { isFocused: () => true, addListener: () => () => undefined, setParams: () => {} };
  await draw(
    <NavigationContext value={navigation as never}>
      <RegistrationScreen navigation={navigation as never} route={{ params } as never} />
      <AlertHost />
    </NavigationContext>,
  );
  return row;
}

test('where the insurer has other polis than the usual one, it gets one of those', async () => {
  const list = [{ kdPoli: '002', nmPoli: 'Poli Gigi' }];
  office.trouble({ match: 'get-data-pcare', does: 'answer', body: { metaData: { code: 200 }, response: { list } } });
  await register(({ pasnobpjs }) => Boolean(pasnobpjs));
  await screen.findByText('Poli Gigi');
  fireEvent.press(screen.getByRole('button', { name: 'Daftar Kunjungan' }));
  await screen.findByText(/^Berhasil membuat kunjungan pasien/);
  expect(office.bodies('add-pendaftaran-pcare')).toMatchObject([{ data: { kdPoli: '002' } }]);
  // nobody waits for it but this test
  await waitFor(() => expect(busEvents(office.world)).toHaveLength(1));
});

test('the next patient who is typed over this one doesn’t get his record unasked', async () => {
  const { pasnama, pasnoktp, pastgllahir } = await register(({ pasid_satusehat }) => !pasid_satusehat);
  fireEvent.changeText(screen.getByLabelText('No. NIK'), '3273011212900005');
  fireEvent.changeText(screen.getByLabelText('Nama Pasien'), 'Gunawan Saputra');
  fireEvent.changeText(screen.getByLabelText('Tahun'), '3');
  fireEvent.press(screen.getByRole('button', { name: 'Daftar Kunjungan' }));
  await screen.findByText(new RegExp(`Ubah nama ${pasnama} menjadi Gunawan Saputra\\?\\s+Ubah No. NIK .* dari ${pasnoktp}`));
  fireEvent.press(screen.getByRole('button', { name: 'Tidak' }));
  await waitFor(() => expect(screen.getByLabelText('Nama Pasien')).toHaveDisplayValue(pasnama));
  expect(screen.getByLabelText('No. NIK')).toHaveDisplayValue(pasnoktp!);
  expect(screen.getByRole('button', { name: `Tanggal Lahir ${tglSingkatID(pastgllahir)}` })).toBeTruthy();
  expect(office.bodies('pasien-v2/update')).toEqual([]);
});
