import AsyncStorage from '@react-native-async-storage/async-storage';
import { render, waitFor } from '@testing-library/react-native';

import { multiSet } from '#/core/device/keyValue';
import { pushId } from '#/core/device/push';
import { AuthScreen } from '#/sign-in/AuthScreen';

jest.mock('#/core/device/push', () => ({ pushId: jest.fn() }));
jest.spyOn(console, 'log').mockImplementation();

test.each([
  { token: 't', domain: 'dokter', opens: 'HomeDokter' },
  { token: 't', domain: 'Dokter', opens: 'Home' },
  { token: 't', domain: '', opens: 'roleScreen' },
  { token: '', domain: 'sehat', opens: 'roleScreen' },
  // the push service is down: whoever is signed in goes on selling
  { token: 't', domain: 'sehat', deviceid: 'push-1', push: [''], opens: 'Home' },
  // a new phone gets its name first
  { token: '', domain: '', push: ['', new Error('no network'), 'push-1'], opens: 'roleScreen' },
])('$domain with token "$token" opens $opens', async ({ token, domain, deviceid = '', push = ['push-1'], opens }) => {
  await multiSet(Object.entries({ token, domain, deviceid }));
  const answers = [...push];
  jest.mocked(pushId).mockImplementation(async () => {
    const answer = answers.shift() ?? '';
    if (answer instanceof Error) throw answer;
    return answer;
  });
  const navigation = { reset: jest.fn() };
  render(<AuthScreen navigation={navigation as never} />);
  await waitFor(() => expect(navigation.reset).toHaveBeenCalledWith({ index: 0, routes: [{ name: opens }] }), { timeout: 3000 });
  if (!deviceid) expect(answers).toEqual([]);
});

test.each([
  ['a push service that never answers', () => jest.mocked(pushId).mockReturnValue(new Promise(() => undefined))],
  ['a session that can no longer be read', () => jest.mocked(AsyncStorage.multiGet).mockRejectedValue(new Error('unreadable'))],
])('%s holds the start up for some seconds only', async (_, happens) => {
  await multiSet([
    ['token', ''],
    ['deviceid', ''],
  ]);
  jest.useFakeTimers();
  happens();
  const navigation = { reset: jest.fn() };
  render(<AuthScreen navigation={navigation as never} />);
  await jest.advanceTimersByTimeAsync(4000);
  expect(navigation.reset).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(2000);
  expect(navigation.reset.mock.calls).toEqual([[{ index: 0, routes: [{ name: 'roleScreen' }] }]]);
  jest.useRealTimers();
});
