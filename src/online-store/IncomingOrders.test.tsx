import { act, render, screen, waitFor } from '@testing-library/react-native';
import { deleteApp, getApps } from 'firebase/app';
import { Linking, Vibration } from 'react-native';
import { Provider } from 'react-redux';

import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { setItem } from '#/core/device/keyValue';
import { loopSound } from '#/core/device/sound';
import { GraphScope } from '#/core/server/GraphScope';
import { clearSession, readSession } from '#/core/session/session';
import { makeStore } from '#/core/store/store';

import { IncomingOrders } from './IncomingOrders';

const mockSilence = jest.fn();
jest.mock('#/core/device/sound', () => ({ loopSound: jest.fn(() => mockSilence) }));

const office = testOffice();
afterAll(() => Promise.all(getApps().map(deleteApp)));

test('an order calls the user as far as he wants to be called, and is gone with its node or the session', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  const vibrate = jest.spyOn(Vibration, 'vibrate').mockClear();
  const quiet = jest.spyOn(Vibration, 'cancel').mockClear();
  await signInAs(office, 'budi');
  render(
    <Provider store={makeStore()}>
      <GraphScope>
        <IncomingOrders />
      </GraphScope>
    </Provider>,
  );
  await act(async () => office.do('incoming-order', { a: '101', key: 'PSR-1' }));
  expect(await screen.findByText('PSR-1')).toBeOnTheScreen();
  await waitFor(() => expect([vibrate.mock.calls.length, jest.mocked(loopSound).mock.calls.length]).toEqual([1, 1]));
  await act(async () => office.do('answered-order', { a: '101', key: 'PSR-1' }));
  await waitFor(() => expect(screen.queryByText('PSR-1')).toBeNull());
  expect(quiet).toHaveBeenCalled();
  expect(mockSilence).toHaveBeenCalledTimes(1);

  const { uid } = await readSession('uid');
  await setItem(`${uid}sndOn`, '9');
  await act(async () => office.do('incoming-order', { a: '101', key: 'PSR-2' }));
  expect(await screen.findByText('PSR-2')).toBeOnTheScreen();
  await waitFor(() => expect(vibrate).toHaveBeenCalledTimes(2));
  await act(() => clearSession());
  expect(screen.queryByText('PSR-2')).toBeNull();
  expect(loopSound).toHaveBeenCalledTimes(1);
});
