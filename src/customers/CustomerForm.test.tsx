import { ApolloProvider } from '@apollo/client/react';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { booksAt } from '@backoffice/world/outlets';
import { systemAlert } from '#/core/device/alert';
import { createGraphClient } from '#/core/server/graphClient';
import { makeStore } from '#/core/store/store';

import { CustomerForm } from './CustomerForm';

jest.mock('#/core/device/alert', () => ({ systemAlert: jest.fn() }));

const office = testOffice();

test('a customer whose answer said nothing is found among hundreds of that name, and not made twice', async () => {
  await signInAs(office, 'budi');
  const { customers } = booksAt(office.world, '101');
  const [someone] = customers.values();
  const add = (pasid: number, pasrm: string) => customers.set(pasid, { ...someone!, pasid, pasrm, pasnama: 'Siti' });
  for (let count = 0; count < 200; count++) add(1000 + count, `S${count}`);
  const onAdded = jest.fn();
  render(
    <ApolloProvider client={await createGraphClient()}>
      <Provider store={makeStore()}>
        <CustomerForm navigation={{} as never} onAdded={onAdded} />
      </Provider>
    </ApolloProvider>,
  );
  const save = () => fireEvent.press(screen.getByRole('button', { name: 'SIMPAN' }));
  await waitFor(() => expect(screen.getByRole('button', { name: 'SIMPAN' })).toBeEnabled());
  fireEvent.changeText(screen.getByLabelText('No. RM'), 'BARU');
  fireEvent.changeText(screen.getByLabelText('Nama'), 'Siti');
  office.trouble({ match: 'Transaksipasienregrm', does: 'answer', body: { data: { Transaksipasienregrm: { status: 1, data: null } } } });
  save();
  // nobody leaves the form, to find her in another sale
  await screen.findByText('Loading...');
  await waitFor(() => expect(systemAlert).toHaveBeenCalledWith('', expect.stringContaining('Tekan lagi untuk memeriksa.')));
  add(2000, 'BARU');
  await waitFor(() => expect(screen.getByRole('button', { name: 'SIMPAN' })).toBeEnabled());
  save();
  await waitFor(() => expect(onAdded).toHaveBeenCalledWith(expect.objectContaining({ pasid: 2000 })));
  expect(office.bodies('Transaksipasienregrm')).toHaveLength(1);
  screen.unmount();
});
