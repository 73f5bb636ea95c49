import { act, render, screen, waitFor } from '@testing-library/react-native';
import { deleteApp, getApps } from 'firebase/app';
import { Linking, Text, Vibration } from 'react-native';
import { Provider } from 'react-redux';

import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { setItem } from '#/core/device/keyValue';
import { clearSession, readSession } from '#/core/session/session';
import { makeStore } from '#/core/store/store';

import { type IncomingOrderProps, IncomingOrders } from './IncomingOrders';

const office = testOffice();
afterAll(() => Promise.all(getApps().map(deleteApp)));

const Popup = ({ item, aksesPopup }: IncomingOrderProps) => <Text>{`${item.key} ${aksesPopup ? 'may answer' : 'may look'}`}</Text>;

test('an order calls the user as far as he wants to be called, and is gone with its node or the session', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  const vibrate = jest.spyOn(Vibration, 'vibrate').mockClear();
  const quiet = jest.spyOn(Vibration, 'cancel').mockClear();
  await signInAs(office, 'budi');
  render(
    <Provider store={makeStore()}>
      <IncomingOrders Popup={Popup} />
    </Provider>,
  );
  await act(async () => office.do('incoming-order', { a: '101', key: 'PSR-1' }));
  expect(await screen.findByText(/^PSR-1 may/)).toBeOnTheScreen();
  await waitFor(() => expect(vibrate).toHaveBeenCalledTimes(1));
  await act(async () => office.do('answered-order', { a: '101', key: 'PSR-1' }));
  await waitFor(() => expect(screen.queryByText(/PSR/)).toBeNull());
  expect(quiet).toHaveBeenCalled();

  const { uid } = await readSession('uid');
  await setItem(`${uid}vbrOn`, '9');
  await act(async () => office.do('incoming-order', { a: '101', key: 'PSR-2' }));
  expect(await screen.findByText(/^PSR-2 may/)).toBeOnTheScreen();
  await act(() => clearSession());
  expect(screen.queryByText(/PSR/)).toBeNull();
  expect(vibrate).toHaveBeenCalledTimes(1);
});
