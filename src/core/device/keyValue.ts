import AsyncStorage from '@react-native-async-storage/async-storage';

import { getSecret, removeSecret, setSecret } from '#/core/device/secrets';

/** Texts that the phone keeps, by name. These lie in its encrypted store; callers need not know. */
const secrets = new Set(['token', 'refreshToken', 'faketoken', 'listAkun', 'serverLogouts']);

const open = (keys: readonly string[]) => keys.filter((key) => !secrets.has(key));
const secret = (keys: readonly string[]) => keys.filter((key) => secrets.has(key));

export const getItem = (key: string): Promise<string | null> => (secrets.has(key) ? getSecret(key) : AsyncStorage.getItem(key));

/** The keys that begin so. */
export const keysOf = async (start: string): Promise<string[]> => (await AsyncStorage.getAllKeys()).filter((key) => key.startsWith(start));

export const setItem = (key: string, value: string): Promise<void> =>
  secrets.has(key) ? setSecret(key, value) : AsyncStorage.setItem(key, value);

export const removeItem = (key: string): Promise<void> => (secrets.has(key) ? removeSecret(key) : AsyncStorage.removeItem(key));

/** The pairs come in the order of the keys; a missing one is null. */
export async function multiGet(keys: readonly string[]): Promise<[string, string | null][]> {
  const openKeys = open(keys);
  const [pairs, texts] = await Promise.all([
    openKeys.length ? AsyncStorage.multiGet(openKeys) : [],
    Promise.all(secret(keys).map(async (key): Promise<[string, string | null]> => [key, await getSecret(key)])),
  ]);
  const found = new Map([...pairs, ...texts]);
  return keys.map((key) => [key, found.get(key) ?? null]);
}

export async function multiSet(pairs: readonly (readonly [string, string])[]): Promise<void> {
  const texts = pairs.filter(([key]) => !secrets.has(key)).map(([key, value]): [string, string] => [key, value]);
  if (texts.length) await AsyncStorage.multiSet(texts);
  await Promise.all(pairs.filter(([key]) => secrets.has(key)).map(([key, value]) => setSecret(key, value)));
}

export async function multiRemove(keys: readonly string[]): Promise<void> {
  await Promise.all(secret(keys).map(removeSecret));
  await AsyncStorage.multiRemove(open(keys));
}
