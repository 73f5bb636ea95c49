import AsyncStorage from '@react-native-async-storage/async-storage';
import * as SecureStore from 'expo-secure-store';

import { getItem, setItem } from '#/core/device/keyValue';
import type { Account } from '#/core/session/accounts';
import {
  clearSession,
  onSessionChanged,
  readAccounts,
  readSession,
  renewTokens,
  sessionCount,
  updateAccount,
  writeSession,
} from '#/core/session/session';

jest.spyOn(console, 'log').mockImplementation();

const account = (id: string, more: Account['datalogin'] = {}): Account => ({
  datalogin: { id, affid: `a${id}`, domain: 'sehat', username: `u${id}`, lvl: 0, ...more },
  token: { token: `t${id}`, refreshToken: `r${id}` },
});
const owner = account('1', {
  dokid: 7,
  nostr: 'STR1',
  gr_pjstok: '1',
  aksesMenu: [{ mn_url: '/x', mn_kode: 'x', mn_nama: 'X' }],
  aksesMenuMini: [{ mn_id: 1, mn_url: '/x' }],
});
const plain = account('2');

beforeEach(() => writeSession(() => ({ list: [owner, plain], active: 0 })));

test('nothing of the account before is left after a switch: what an account lacks is written as its default', async () => {
  const rights = ['aksesMenu', 'menumini', 'dokid', 'nostr', 'gr_pjstok', 'lvl'] as const;
  expect(await readSession('appid', ...rights)).toMatchObject({
    appid: 'a1',
    dokid: '7',
    nostr: 'STR1',
    gr_pjstok: '1',
    lvl: '0',
    menumini: '[{"mn_id":1,"mn_url":"/x"}]',
  });
  await writeSession(({ list }) => ({ list, active: 1 }));
  expect(await readSession('appid', ...rights)).toEqual({
    appid: 'a2',
    aksesMenu: '[]',
    menumini: '[]',
    dokid: '0',
    nostr: '-',
    gr_pjstok: '',
    lvl: '0',
  });
  expect(await readSession('token', 'refreshToken', 'faketoken', 'urutanAkun')).toEqual({
    token: 't2',
    refreshToken: 'r2',
    faketoken: 'r2',
    urutanAkun: '1',
  });
});

test('renewed tokens stay with their account over a switch, and late ones of the old session are dropped', async () => {
  const asked = sessionCount();
  await renewTokens(asked, { token: 'new' });
  expect(await readSession('token', 'refreshToken')).toEqual({ token: 'new', refreshToken: 'r1' });
  await writeSession(({ list }) => ({ list, active: 1 }));
  await renewTokens(asked, { token: 'late', refreshToken: 'late' });
  expect(await readSession('token', 'refreshToken')).toEqual({ token: 't2', refreshToken: 'r2' });
  await writeSession(({ list }) => ({ list, active: 0 }));
  expect(await readSession('token', 'refreshToken')).toEqual({ token: 'new', refreshToken: 'r1' });
});

test.each(['once', 'on a phone without room'])(
  'a write that fails %s leaves the earlier session whole, and nobody is told',
  async (when) => {
    const changed = jest.fn();
    const end = onSessionChanged(changed);
    const before = await readSession('appid', 'token', 'listAkun', 'urutanAkun', 'aksesMenu');
    const write = jest.mocked(AsyncStorage.multiSet);
    const whole = write.getMockImplementation()!;
    const full = new Error('database is full');
    if (when === 'once') write.mockRejectedValueOnce(full);
    else write.mockRejectedValue(full);
    const switched = writeSession(({ list }) => ({ list, active: 1 }));
    const meanwhile = readSession('appid', 'token');
    await expect(switched).rejects.toThrow('database is full');
    expect(await meanwhile).toEqual({ appid: 'a1', token: 't1' });
    expect(await readSession('appid', 'token', 'listAkun', 'urutanAkun', 'aksesMenu')).toEqual(before);
    expect(changed).not.toHaveBeenCalled();
    write.mockImplementation(whole);
    await writeSession(({ list }) => ({ list, active: 1 }));
    expect(changed).toHaveBeenCalledTimes(1);
    end();
  },
);

test('a session is never read half written', async () => {
  const reads = [0, 1, 0, 1].flatMap((active) => {
    const write = writeSession(({ list }) => ({ list, active }));
    return [write.then(() => readSession('appid', 'uid', 'token')), readSession('appid', 'uid', 'token')];
  });
  for (const { appid, uid, token } of await Promise.all(reads)) expect([appid, token]).toEqual([`a${uid}`, `t${uid}`]);
});

test('logging out of all keeps the push id and the printer, but no token; an unreadable list is an empty one', async () => {
  await setItem('print_name', 'RPP02N');
  await updateAccount({ deviceid: 'push' });
  expect((await readAccounts()).list[0]?.datalogin.deviceid).toBe('push');
  await clearSession();
  expect(await Promise.all(['faketoken', 'token', 'listAkun', 'appid', 'deviceid', 'print_name'].map(getItem))).toEqual([
    null,
    null,
    null,
    null,
    'push',
    'RPP02N',
  ]);
  await setItem('listAkun', '[{"datalogin":');
  expect(await readAccounts()).toEqual({ list: [], active: -1 });
});

test('a key that broke while nobody was signed in keeps nobody out', async () => {
  await clearSession();
  const write = jest.mocked(SecureStore.setItemAsync);
  const whole = write.getMockImplementation()!;
  write.mockImplementation(async (key, text, options) => {
    if (!options?.keychainService) throw new Error('the key is broken');
    return whole(key, text, options);
  });
  await writeSession(() => ({ list: [plain], active: 0 }));
  expect(await readSession('token', 'uid')).toEqual({ token: 't2', uid: '2' });
});
