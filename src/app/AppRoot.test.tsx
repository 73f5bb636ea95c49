import { act, render, screen, waitFor } from '@testing-library/react-native';
import { deleteApp, getApps } from 'firebase/app';
import { getAuth, signOut } from 'firebase/auth';

import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { doctorRoutes, outletRoutes } from '#/app/routes';
import { navigation } from '#/core/navigation/container';
import { builtScreens, opening } from '#/core/navigation/routes';
import { clearSession } from '#/core/session/session';

// what only a phone has
jest.mock('react-native-safe-area-context', () => jest.requireActual('react-native-safe-area-context/jest/mock').default);
jest.mock('react-native-onesignal', () => ({ OneSignal: {}, LogLevel: {} }));
jest.mock('react-native-webview', () => ({ __esModule: true, default: () => null }));
jest.mock('react-native-maps', () => ({ __esModule: true, default: () => null }));
jest.mock('expo-audio', () => ({}));

const office = testOffice();
afterEach(clearSession);
afterAll(async () => {
  for (const project of getApps()) {
    // else its timer keeps the test alive for an hour
    await signOut(getAuth(project));
    await deleteApp(project);
  }
});

test.each([
  { username: 'budi', home: 'Home', routes: outletRoutes },
  { username: 'drratna', home: 'HomeDokter', routes: doctorRoutes },
])(
  'every built screen of $home opens with the modules of a phone, which no browser runs',
  async ({ username, home, routes }) => {
    jest.spyOn(console, 'log').mockImplementation();
    const wrong = jest.spyOn(console, 'error').mockImplementation();
    await signInAs(office, username);
    // it reads the session when it is loaded
    const { AppRoot } = await import('#/app/AppRoot');
    render(<AppRoot />);
    await waitFor(() => expect(navigation.isReady()).toBe(true), { timeout: 20_000 });
    for (const way of builtScreens(routes)) {
      await act(async () => {
        // alone: with all the others below it each would take longer than the one before
        navigation.reset({ routes: [{ name: home, params: opening(way) }] });
        await new Promise((done) => setTimeout(done, 100));
      });
      expect([...way, ...wrong.mock.calls.flat()]).toEqual(way);
    }
    screen.unmount();
  },
  300_000,
);
