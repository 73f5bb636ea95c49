import AsyncStorage from '@react-native-async-storage/async-storage';
import * as SecureStore from 'expo-secure-store';

/**
 * Texts of any length in the phone's encrypted store, which takes some 2000 bytes under one name. The entry under the
 * text's own name holds its beginning, and says how many further parts there are and which: a new text's parts lie
 * beside the old one's until that entry is written, so a write that breaks off leaves the old text whole.
 */
type Head = { side: string; parts: number; start: string };

const size = 1900;
const partName = (key: string, side: string, at: number) => `${key}.${side}.${at}`;

// parts are counted in bytes, so they are plain ASCII
const pack = (text: string) => text.replace(/[^ -$&-~]/g, (letter) => `%${letter.charCodeAt(0).toString(16).padStart(4, '0')}`);
const unpack = (text: string) => text.replace(/%(....)/g, (_, code: string) => String.fromCharCode(parseInt(code, 16)));

/** The phone encrypts with a key of its own, which it may lose or break. '' is the first one. */
let phoneKey: string | undefined;
const under = async () => {
  phoneKey ??= (await AsyncStorage.getItem('phoneKey')) ?? '';
  return phoneKey ? { keychainService: phoneKey } : {};
};

const store = {
  get: async (name: string) => SecureStore.getItemAsync(name, await under()),
  set: async (name: string, text: string) => SecureStore.setItemAsync(name, text, await under()),
  remove: async (name: string) => SecureStore.deleteItemAsync(name, await under()),
};

/** What can't be read counts as gone, and the next text is kept under a new key. Until then a restart tries the old one again. */
export function leaveSecrets(): void {
  phoneKey = `key-${Date.now()}`;
  known.clear();
}

/** Reading costs a call into the phone's key store each time, and every request needs the tokens. */
const known = new Map<string, string | null>();

const last = new Map<string, Promise<unknown>>();
function inTurn<T>(key: string, step: () => Promise<T>): Promise<T> {
  const run = (last.get(key) ?? Promise.resolve()).then(step, step);
  last.set(key, run);
  return run;
}

async function readHead(key: string): Promise<Head | undefined> {
  const [, side, parts, start] = /^([ab])(\d+):(.*)$/.exec((await store.get(key)) ?? '') ?? [];
  return side && start !== undefined ? { side, parts: Number(parts), start } : undefined;
}

const removeParts = (key: string, head: Head | undefined) =>
  Promise.all(Array.from({ length: head?.parts ?? 0 }, (_, at) => store.remove(partName(key, head!.side, at))));

async function read(key: string): Promise<string | null> {
  const head = await readHead(key);
  if (!head) return null;
  const parts = await Promise.all(Array.from({ length: head.parts }, (_, at) => store.get(partName(key, head.side, at))));
  return parts.includes(null) ? null : unpack(head.start + parts.join(''));
}

export const getSecret = (key: string): Promise<string | null> =>
  inTurn(key, async () => {
    if (known.has(key)) return known.get(key) ?? null;
    // what can never be decrypted again (restored from a backup, for example) is null; a failure may pass
    const text = await read(key);
    known.set(key, text);
    return text;
  });

export const setSecret = (key: string, text: string): Promise<void> =>
  inTurn(key, async () => {
    if (known.get(key) === text) return;
    known.delete(key);
    const [start = '', ...parts] = pack(text).match(new RegExp(`.{1,${size}}`, 'g')) ?? [];
    const old = await readHead(key).catch(() => undefined);
    const side = old?.side === 'a' ? 'b' : 'a';
    if (phoneKey) await AsyncStorage.setItem('phoneKey', phoneKey);
    await Promise.all(parts.map((part, at) => store.set(partName(key, side, at), part)));
    await store.set(key, `${side}${parts.length}:${start}`);
    known.set(key, text);
    await removeParts(key, old).catch(() => undefined);
  });

export const removeSecret = (key: string): Promise<void> =>
  inTurn(key, async () => {
    known.delete(key);
    const old = await readHead(key).catch(() => undefined);
    await store.remove(key);
    known.set(key, null);
    await removeParts(key, old).catch(() => undefined);
  });
