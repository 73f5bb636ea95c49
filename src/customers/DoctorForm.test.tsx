import { ApolloProvider } from '@apollo/client/react';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { booksAt } from '@backoffice/world/outlets';
import { systemAlert } from '#/core/device/alert';
import { createGraphClient } from '#/core/server/graphClient';
import { makeStore } from '#/core/store/store';

import { DoctorForm } from './DoctorForm';

jest.mock('#/core/device/alert', () => ({ systemAlert: jest.fn() }));

const office = testOffice();

test('a doctor who was there before is not taken for the one whose login got lost on the way', async () => {
  await signInAs(office, 'budi');
  const [known] = booksAt(office.world, '101').doctors.values();
  const onAdded = jest.fn();
  render(
    <ApolloProvider client={await createGraphClient()}>
      <Provider store={makeStore()}>
        <DoctorForm navigation={{} as never} onAdded={onAdded} />
      </Provider>
    </ApolloProvider>,
  );
  const entry = {
    Nama: known!.doknama,
    Spesialis: known!.dokspesialis,
    Username: 'dokter',
    'Kata Sandi': 'rahasia',
    'Konfirmasi Kata Sandi': 'rahasia',
  };
  for (const [label, text] of Object.entries(entry)) fireEvent.changeText(screen.getByLabelText(label), text);
  office.trouble({ match: 'TransaksiDokterRegV2', does: 'lost' });
  for (const told of ['Tekan lagi untuk memeriksa.', 'sudah terdaftar.']) {
    await waitFor(() => expect(screen.getByRole('button', { name: 'SIMPAN' })).toBeEnabled());
    fireEvent.press(screen.getByRole('button', { name: 'SIMPAN' }));
    await waitFor(() => expect(systemAlert).toHaveBeenLastCalledWith('', expect.stringContaining(told)));
  }
  expect(onAdded).not.toHaveBeenCalled();
  screen.unmount();
});
