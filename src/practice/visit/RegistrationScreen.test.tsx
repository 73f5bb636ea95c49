import { NavigationContext } from '@react-navigation/native';
import { fireEvent, screen, waitFor } from '@testing-library/react-native';

import { busEvents } from '@backoffice/logs/feature';
import { doctorOf, patientsOf } from '@backoffice/practice/patients';
import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { draw } from '#/core/fixtures';
import type { PatientRow } from '#/practice/patients/documents';
import { toPatient } from '#/practice/patients/patient';

import { RegistrationScreen } from './RegistrationScreen';

jest.mock('react-native-safe-area-context', () => jest.requireActual('react-native-safe-area-context/jest/mock').default);

const office = testOffice();

test('where the insurer has other polis than the usual one, it gets one of those', async () => {
  await signInAs(office, 'drratna');
  const list = [{ kdPoli: '002', nmPoli: 'Poli Gigi' }];
  office.trouble({ match: 'get-data-pcare', does: 'answer', body: { metaData: { code: 200 }, response: { list } } });
  const insured = patientsOf(office.world, doctorOf(office.world, '8')).find(({ pasnobpjs }) => pasnobpjs)!;
  const params = { pasien: toPatient({ ...insured } as unknown as PatientRow), flag: 1 };
  const navigation = { isFocused: () => true, addListener: () => () => undefined, setParams: () => {} };
  await draw(
    <NavigationContext value={navigation as never}>
      <RegistrationScreen navigation={navigation as never} route={{ params } as never} />
    </NavigationContext>,
  );
  await screen.findByText('Poli Gigi');
  fireEvent.press(screen.getByRole('button', { name: 'Daftar Kunjungan' }));
  await screen.findByText(/^Berhasil membuat kunjungan pasien/);
  expect(office.bodies('add-pendaftaran-pcare')).toMatchObject([{ data: { kdPoli: '002' } }]);
  // nobody waits for it but this test
  await waitFor(() => expect(busEvents(office.world)).toHaveLength(1));
});
