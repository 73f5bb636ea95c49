import { act, render, screen } from '@testing-library/react-native';
import { deleteApp, getApps } from 'firebase/app';

import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { outletRoutes } from '#/app/routes';
import { navigation } from '#/core/navigation/container';
import { builtScreens, opening } from '#/core/navigation/routes';
import { clearSession } from '#/core/session/session';

// what only a phone has
jest.mock('react-native-safe-area-context', () => jest.requireActual('react-native-safe-area-context/jest/mock').default);
jest.mock('react-native-onesignal', () => ({ OneSignal: {}, LogLevel: {} }));
jest.mock('react-native-webview', () => ({ __esModule: true, default: () => null }));

const office = testOffice();
afterAll(() => Promise.all(getApps().map(deleteApp)));

test('every built screen opens with the modules of a phone, which no browser runs', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  const wrong = jest.spyOn(console, 'error').mockImplementation();
  await signInAs(office, 'budi');
  // it reads the session when it is loaded
  const { AppRoot } = await import('#/app/AppRoot');
  render(<AppRoot />);
  expect(await screen.findByRole('tab', { name: 'Akun' }, { timeout: 20_000 })).toBeTruthy();
  for (const way of builtScreens(outletRoutes)) {
    await act(async () => {
      navigation.navigate('Home', opening(way));
      await new Promise((done) => setTimeout(done, 100));
    });
    expect([...way, ...wrong.mock.calls.flat()]).toEqual(way);
  }
  screen.unmount();
  await clearSession();
});
