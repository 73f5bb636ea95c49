import AsyncStorage from '@react-native-async-storage/async-storage';
import * as SecureStore from 'expo-secure-store';

import { getItem, multiGet, multiRemove, multiSet, setItem } from '#/core/device/keyValue';

const store = jest.mocked(SecureStore);

/** The app after a restart, with nothing in memory. */
function restarted() {
  jest.resetModules();
  jest.doMock('expo-secure-store', () => store);
  jest.doMock('@react-native-async-storage/async-storage', () => AsyncStorage);
  return {
    ...jest.requireActual<typeof import('#/core/device/keyValue')>('#/core/device/keyValue'),
    ...jest.requireActual<typeof import('#/core/device/secrets')>('#/core/device/secrets'),
  };
}
const afterRestart = (key: string) => restarted().getItem(key);

const long = (letter: string) => `${letter}{"nama":"Rp 50% \u00e9 \ud83d\ude00"}\n`.repeat(2000);

test('tokens and saved accounts never lie in the open store, and come back in the order asked for', async () => {
  await multiSet([
    ['token', 't1'],
    ['appid', '101'],
    ['listAkun', '[]'],
  ]);
  expect(await AsyncStorage.getAllKeys()).toEqual(['appid']);
  expect(await multiGet(['listAkun', 'reg', 'appid', 'token'])).toEqual([
    ['listAkun', '[]'],
    ['reg', null],
    ['appid', '101'],
    ['token', 't1'],
  ]);
  await multiRemove(['token', 'appid']);
  expect(await multiGet(['token', 'appid'])).toEqual([
    ['token', null],
    ['appid', null],
  ]);
});

test('a list of tens of kilobytes is stored whole, and a write that breaks off leaves the old one', async () => {
  await setItem('listAkun', long('a'));
  expect(await afterRestart('listAkun')).toBe(long('a'));

  for (const parts of [0, 3, 30]) {
    const write = store.setItemAsync.getMockImplementation()!;
    let left = parts;
    store.setItemAsync.mockImplementation((...args) => (left-- > 0 ? write(...args) : Promise.reject(new Error('the phone went off'))));
    await expect(setItem('listAkun', long('b'))).rejects.toThrow('the phone went off');
    store.setItemAsync.mockImplementation(write);
    expect(await getItem('listAkun')).toBe(long('a'));
    expect(await afterRestart('listAkun')).toBe(long('a'));
  }

  await Promise.all([setItem('listAkun', long('b')), setItem('listAkun', long('c').slice(9))]);
  expect(await afterRestart('listAkun')).toBe(long('c').slice(9));
});

test('a read that fails says so, and is asked again the next time', async () => {
  await setItem('token', 't1');
  const fresh = restarted();
  store.getItemAsync.mockRejectedValueOnce(new Error('the key store is busy'));
  await expect(fresh.getItem('token')).rejects.toThrow('the key store is busy');
  expect(await fresh.getItem('token')).toBe('t1');
});

test('what the phone can never read again is left behind once something new is kept', async () => {
  await setItem('token', 'lost');
  const read = store.getItemAsync.getMockImplementation()!;
  store.getItemAsync.mockImplementation((key, options) =>
    options?.keychainService ? read(key, options) : Promise.reject(new Error('the key is broken')),
  );
  const app = restarted();
  await expect(app.getItem('token')).rejects.toThrow('the key is broken');
  app.leaveSecrets();
  expect(await app.getItem('token')).toBeNull();
  await expect(afterRestart('token')).rejects.toThrow('the key is broken');
  await app.setItem('token', 'new');
  expect(await afterRestart('token')).toBe('new');
});
