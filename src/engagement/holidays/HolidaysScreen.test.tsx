import { fireEvent, screen, waitFor } from '@testing-library/react-native';

import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { draw } from '#/core/fixtures';
import { snackError } from '#/core/ui/toast';

import { HolidaysScreen } from './HolidaysScreen';

jest.mock('react-native-safe-area-context', () => jest.requireActual('react-native-safe-area-context/jest/mock').default);
jest.mock('#/core/ui/toast', () => ({ ...jest.requireActual('#/core/ui/toast'), snackError: jest.fn() }));

const office = testOffice();

test('a holiday that nobody can tell of is made once, and never told as failed', async () => {
  await signInAs(office, 'budi');
  await draw(<HolidaysScreen navigation={{ isFocused: () => true } as never} route={{} as never} />);
  fireEvent.press(await screen.findByLabelText('Tambah Jadwal Libur'));
  const save = await screen.findByText('SIMPAN');
  office.trouble({ match: 'jadLibTambah', does: 'answer-lost' });
  office.trouble({ match: 'jadLibLoad', does: 'lost', times: 100 });
  fireEvent.press(save);
  await waitFor(() => expect(snackError).toHaveBeenCalledWith(expect.stringContaining('Mungkin sudah tersimpan')));
  office.calm();
  fireEvent.press(save);
  await waitFor(() => expect(screen.queryByText('SIMPAN')).not.toBeOnTheScreen());
  expect(office.bodies('jadLibTambah')).toHaveLength(1);
});
