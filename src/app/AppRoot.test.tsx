import { act, render, screen } from '@testing-library/react-native';
import { deleteApp, getApps } from 'firebase/app';

import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { AppRoot } from '#/app/AppRoot';
import { homeRoutes } from '#/app/routeNames';
import { screens } from '#/app/screens';
import { navigation } from '#/core/navigation/container';
import { clearSession } from '#/core/session/session';

// what only a phone has
jest.mock('react-native-safe-area-context', () => jest.requireActual('react-native-safe-area-context/jest/mock').default);
jest.mock('react-native-onesignal', () => ({ OneSignal: {}, LogLevel: {} }));
jest.mock('react-native-webview', () => ({ __esModule: true, default: () => null }));

const office = testOffice();
afterAll(() => Promise.all(getApps().map(deleteApp)));

const built = homeRoutes.filter((name) => name in screens);

test('every built screen opens with the modules of a phone, which no browser runs', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  const wrong = jest.spyOn(console, 'error').mockImplementation();
  await signInAs(office, 'budi');
  render(<AppRoot />);
  expect(await screen.findByRole('tab', { name: 'Akun' }, { timeout: 20_000 })).toBeTruthy();
  for (const name of built) {
    await act(async () => {
      navigation.navigate('Home', { screen: name });
      await new Promise((done) => setTimeout(done, 100));
    });
    expect([name, ...wrong.mock.calls.flat()]).toEqual([name]);
  }
  screen.unmount();
  await clearSession();
});
