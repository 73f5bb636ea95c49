import { ApolloProvider } from '@apollo/client/react';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { createGraphClient } from '#/core/server/graphClient';
import { makeStore } from '#/core/store/store';
import { snackError } from '#/core/ui/toast';

import { HolidaysScreen } from './HolidaysScreen';

jest.mock('react-native-safe-area-context', () => jest.requireActual('react-native-safe-area-context/jest/mock').default);
jest.mock('#/core/ui/toast', () => ({ ...jest.requireActual('#/core/ui/toast'), snackError: jest.fn() }));

const office = testOffice();

test('a holiday that nobody can tell of is made once, and never told as failed', async () => {
  await signInAs(office, 'budi');
  render(
    <ApolloProvider client={await createGraphClient()}>
      <Provider store={makeStore()}>
        <HolidaysScreen navigation={{ isFocused: () => true } as never} route={{} as never} />
      </Provider>
    </ApolloProvider>,
  );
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
