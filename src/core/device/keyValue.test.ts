import AsyncStorage from '@react-native-async-storage/async-storage';
import * as SecureStore from 'expo-secure-store';

import { getItem, multiGet, multiRemove, multiSet, setItem } from '#/core/device/keyValue';

const store = jest.mocked(SecureStore);

/** What the app finds after a restart, with nothing in memory. */
function afterRestart(key: string): Promise<string | null> {
  let found: Promise<string | null> | undefined;
  jest.isolateModules(() => {
    jest.doMock('expo-secure-store', () => store);
    found = jest.requireActual<typeof import('#/core/device/keyValue')>('#/core/device/keyValue').getItem(key);
  });
  return found!;
}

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
  jest.resetModules();
  jest.doMock('expo-secure-store', () => store);
  const fresh = jest.requireActual<typeof import('#/core/device/keyValue')>('#/core/device/keyValue');
  store.getItemAsync.mockRejectedValueOnce(new Error('the key store is busy'));
  await expect(fresh.getItem('token')).rejects.toThrow('the key store is busy');
  expect(await fresh.getItem('token')).toBe('t1');
});
