/*
 * Runs signing in, switching accounts, logging out and the status check against a test office that
 * plays the server, then compares the stored session with what the office received. Alerts, toasts
 * and navigation are mocked, so their calls show what the user was told and where the app went.
 * `office.trouble` makes matching requests fail, wait or get a made-up answer, and has to be set
 * before the call that should meet it. Session, storage and recorded calls are cleared before each
 * test.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { waitFor } from '@testing-library/react-native';

import { testOffice } from '@backoffice/server/testOffice';
import { accountSwitches, devices } from '@backoffice/sign-in/feature';
import { systemAlert } from '#/core/device/alert';
import { getItem, setItem } from '#/core/device/keyValue';
import { navigation } from '#/core/navigation/container';
import { createGraphClient } from '#/core/server/graphClient';
import { sendLogouts } from '#/core/session/serverLogout';
import { clearSession, readAccounts, readSession, writeSession } from '#/core/session/session';
import { cekStatusUser, isRefused } from '#/core/session/statusCheck';
import { snackError, snackWarning } from '#/core/ui/toast';
import { DshbrdAkunGraphql } from '#/sign-in/accountBlocks';
import { logoutAll, logoutOne, switchAccount } from '#/sign-in/accounts';
import { type LoginKind, signIn } from '#/sign-in/login';
import { signInAgain } from '#/sign-in/signInAgain';

jest.mock('#/core/device/alert', () => ({ systemAlert: jest.fn() }));
jest.mock('#/core/ui/toast', () => ({ snackError: jest.fn(), snackWarning: jest.fn() }));
// `getCurrentRoute` gives undefined unless a test sets it, so by default no login screen seems to
// be open.
jest.mock('#/core/navigation/container', () => ({ navigation: { isReady: () => true, dispatch: jest.fn(), getCurrentRoute: jest.fn() } }));
jest.spyOn(console, 'log').mockImplementation();

const office = testOffice();
const client = createGraphClient();
/**
 * Alerts carry their text in the second argument and toasts in the first, so an alert with an
 * empty title still yields its message. The texts are grouped by function, with toasts before
 * alerts, and don't stand in the order they were shown.
 */
const said = () => [snackError, snackWarning, systemAlert].flatMap((say) => jest.mocked(say).mock.calls.map((args) => args[1] ?? args[0]));
const wentTo = () => jest.mocked(navigation.dispatch).mock.lastCall?.[0];

/**
 * Without options this is an outlet's login with the right password. It gives what `signIn` gives:
 * 'home', 'terms', or undefined when nobody was signed in.
 */
const enter = async (domain: string, username: string, { password = 'rahasia', kind = 'zulogin' as LoginKind, wholesaler = false } = {}) =>
  signIn(await client, kind, wholesaler, { domain, username, password, deviceid: 'push-1' });

beforeEach(async () => {
  await clearSession();
  await AsyncStorage.clear();
  // Forgets the recorded calls but keeps the implementations, so the storage mock and the silenced
  // console go on working. It runs last, so calls made by the clearing above don't count.
  jest.clearAllMocks();
});

const network = ' Network request failed, Periksa versi aplikasi dan koneksi internet Anda!';

describe('signing in', () => {
  test('writes the session with the rights of the group; the terms come until they are accepted', async () => {
    expect(await enter('sehat', 'Budi')).toBe('terms');
    const session = await readSession('appid', 'username', 'nama_lengkap', 'deviceid', 'aksesMenu', 'menumini', 'dokid', 'urutanAkun');
    expect(session).toMatchObject({
      appid: '101',
      username: 'Budi',
      nama_lengkap: 'Budi Santoso',
      deviceid: 'push-1',
      dokid: '0',
      urutanAkun: '0',
    });
    expect(JSON.parse(session.aksesMenu)).toContainEqual(expect.objectContaining({ mn_url: '/penjualan-obat' }));
    expect(JSON.parse(session.menumini).length).toBeGreaterThan(10);
    // `signIn` looks for this value only after a login has succeeded, so the same kind of login
    // that gave 'terms' above gives 'home' from here on.
    await setItem('agreement', 'true');
    expect(await enter('sehat', 'siti')).toBe('home');
    expect((await readSession('aksesMenu')).aksesMenu).not.toContain('/laporan-laba-rugi');
  });

  const wrong = 'Pastikan memasukkan data login yang benar';
  const answer = (zulogin: object | null) => ({ match: 'zulogin', does: 'answer', body: { data: { zulogin } } }) as const;
  const outlet = { domain: 'sehat', username: 'budi' };
  // Each row ends with the full list of texts, so a second message would fail it too. The made-up
  // answers reach different branches of `complaint`: null has no token, the next has no `gak` at
  // all, and the last has `gak: true` with an empty error list, which falls back on the general
  // text. In the two rows about cards the password is right, and the account is turned down for
  // its kind.
  test.each([
    ['a wrong password', { ...outlet, password: 'x' }, undefined, ['Username atau password salah']],
    ['an unknown domain', { ...outlet, domain: 'entah' }, undefined, ['Domain tidak ditemukan']],
    ['a disabled user', { ...outlet, username: 'joko' }, undefined, ['Akun Anda tidak aktif. Silakan menghubungi Admin.']],
    ["a wholesaler on the outlets' card", { domain: 'pbfnusa', username: 'hendra' }, undefined, [wrong]],
    ["an outlet on the wholesalers' card", { ...outlet, wholesaler: true }, undefined, [wrong]],
    ['no network', outlet, { match: 'zulogin', does: 'lost' } as const, [network]],
    ['an empty answer', outlet, answer(null), ['Terjadi kesalahan saat login, harap coba lagi']],
    ['no verdict', outlet, answer({ datalogin: { affid: '101' }, token: null }), ['Gateway Timeout 504']],
    ['a refusal without a reason', outlet, answer({ datalogin: { gak: true, errors: [] }, token: null }), [wrong]],
    ['no menu rights', outlet, { match: 'mutGroupUserV2', does: 'lost' } as const, ['Login Gagal! Silakan mencoba kembali. Kode: 477']],
  ])('%s is said once and signs nobody in', async (_, { domain, username, ...more }, trouble, texts) => {
    if (trouble) office.trouble(trouble);
    expect(await enter(domain, username, more)).toBeUndefined();
    expect(said()).toEqual(texts);
    expect((await readSession('token')).token).toBe('');
  });

  test('whose group has no rights yet is let in all the same', async () => {
    // An answer without items is still an answer: the login goes on with an empty list of rights.
    // Only a request that fails, as in the last row above, stops it with code 477.
    office.trouble({ match: 'mutGroupUserV2', does: 'answer', body: { data: { mutGroupUserV2: { Items: null, Items1: null } } } });
    expect(await enter('sehat', 'siti')).toBeDefined();
    expect((await readSession('aksesMenu')).aksesMenu).toBe('[]');
  });

  test('a session that could not be stored lets nobody in', async () => {
    const write = jest.mocked(AsyncStorage.multiSet);
    // The original implementation has to be put back by hand, as `clearAllMocks` doesn't undo
    // `mockRejectedValue`; otherwise later tests could store nothing.
    const whole = write.getMockImplementation()!;
    write.mockRejectedValue(new Error('full'));
    expect(await enter('sehat', 'budi')).toBeUndefined();
    write.mockImplementation(whole);
    expect(said()).toEqual(['Login Gagal! Silakan mencoba kembali. Kode: L01']);
    expect((await readSession('token')).token).toBe('');
  });

  test('an account that signs in again keeps its place and gets its new values', async () => {
    await enter('sehat', 'budi');
    await enter('dokter', 'drratna', { kind: 'zuLoginDctr' });
    office.do('reset-password', { username: 'budi', password: 'baru' });
    await enter('sehat', 'budi', { password: 'baru' });
    const { list, active } = await readAccounts();
    // `withAccount` finds budi at place 0 and puts the new account there, so the order holds and
    // the active position goes from 1 back to 0.
    expect(list.map(({ datalogin }) => datalogin.username)).toEqual(['budi', 'drratna']);
    expect(active).toBe(0);
    // The values stand twice, in the saved list and in the session itself. Both need the new reset
    // time, since `isRefused` takes a different one as a refusal.
    expect(list[0]!.datalogin.tanggal_reset).toBe((await readSession('tanggal_reset')).tanggal_reset);
    expect(list[0]!.token.token).toBe((await readSession('token')).token);
  });
});

test('one person is one account under every spelling of the name, and the session takes the one of the server', async () => {
  await enter('sehat', 'Siti');
  // The login stored the name as it was typed; the status check replaces it with the server's
  // spelling.
  await cekStatusUser(await client);
  expect((await readSession('username')).username).toBe('siti');
  await enter('sehat', 'SITI');
  expect((await readAccounts()).list).toHaveLength(1);
  // as an earlier release has left it
  await writeSession(({ list }) => ({ list: [...list, ...list], active: 0 }));
  // Both copies of the account have to go at once. If one stayed, it would become the active
  // account and the token wouldn't be empty.
  await logoutOne(await client);
  expect((await readSession('token')).token).toBe('');
});

describe('several accounts', () => {
  // The tests below count on these positions: 0 is siti at sehat (tenant 101), 1 is drgmaya at
  // melati (102), 2 is drratna, the private doctor (dk13). Whoever signs in last is active, so
  // each test starts at position 2.
  beforeEach(async () => {
    await enter('sehat', 'siti');
    await enter('melati', 'drgmaya');
    await enter('dokter', 'drratna', { kind: 'zuLoginDctr' });
  });

  test('a switch brings the other tenant with its own rights and says so to the server', async () => {
    expect(await readSession('domain', 'dokid', 'aksesMenu', 'dr_spclst')).toEqual({
      domain: 'dokter',
      dokid: '0',
      aksesMenu: '[]',
      dr_spclst: 'Anak',
    });
    expect(await switchAccount(await client, 1)).toBe(true);
    expect(await readSession('domain', 'dokid', 'dr_spclst')).toEqual({ domain: 'melati', dokid: '1', dr_spclst: 'Gigi' });
    expect((await readSession('aksesMenu')).aksesMenu).toContain('/janji');
    expect(wentTo()).toMatchObject({ type: 'RESET', payload: { routes: [{ name: 'Home' }] } });
    // `switchAccount` doesn't wait for the log to be sent, so the test has to. A switch to the
    // doctor sends none and opens a different home.
    await waitFor(() => expect(accountSwitches(office.world)).toMatchObject([{ tt: 'melati', app_id: '102', deviceid: 'push-1' }]));
    await switchAccount(await client, 2);
    expect(wentTo()).toMatchObject({ payload: { routes: [{ name: 'HomeDokter' }] } });
  });

  test('a switch asks with the tokens of the chosen account: renewed ones are kept, ended ones keep nobody in the account before', async () => {
    const old = { token: 'old', refreshToken: 'old' };
    // Account 1 gets a token that no other account has, so the header of the request shows whose
    // tokens were used.
    await writeSession(({ list, active }) => ({ list: list.map((one, at) => (at === 1 ? { ...one, token: old } : one)), active }));
    office.do('expire-tokens', { username: 'siti' });
    const before = (await readAccounts()).list[0]!.token.token;
    const sent = () => office.received.findLast(({ name }) => name.includes('mutGroupUserV2'))?.headers['x-token'];

    expect(await switchAccount(await client, 1)).toBe(true);
    // The server refuses this token. `switchAccount` takes a refusal as a reason to go on with the
    // account as saved, which is why the switch succeeds and the earlier rights are still there.
    expect(sent()).toBe('old');
    expect(await readSession('domain', 'token')).toEqual({ domain: 'melati', token: 'old' });
    expect((await readSession('aksesMenu')).aksesMenu).toContain('/janji');
    expect(await switchAccount(await client, 0)).toBe(true);
    // The request goes out with the expired token of account 0, yet the session ends up with a
    // renewed one, so the renewal has to find its way into the account being switched to.
    expect(sent()).toBe(before);
    const { token } = await readSession('token');
    expect([token.startsWith('2.'), token === before]).toEqual([true, false]);
    await waitFor(() => expect(accountSwitches(office.world)).toHaveLength(1));
  });

  test('without the rights, or on the account that is active, nothing changes', async () => {
    // The three troubles are used up in this order, one for each try in the loop. The third
    // answer, without items, lets a login in with no rights, but in a switch it counts as a failed
    // request and leaves the account as it was.
    office.trouble({ match: 'mutGroupUserV2', does: 'lost' });
    office.trouble({ match: 'mutGroupUserV2', does: 'answer', body: { data: null } });
    office.trouble({ match: 'mutGroupUserV2', does: 'answer', body: { data: { mutGroupUserV2: { Items: null, Items1: null } } } });
    for (let tries = 0; tries < 3; tries++) expect(await switchAccount(await client, 0)).toBe(false);
    expect(said()).toEqual([network, network, network]);
    // Here the request succeeds and gives no group at all. That leads to the alert about menu
    // access, not to the network message; `said` lists alerts last, so it is the final text.
    office.trouble({ match: 'mutGroupUserV2', does: 'answer', body: { data: { mutGroupUserV2: null } } });
    expect(await switchAccount(await client, 0)).toBe(false);
    expect(said().at(-1)).toContain('Anda tidak memiliki akses menu.');
    expect(await switchAccount(await client, 2)).toBe(true);
    expect(said()).toContain('Anda memilih akun yang sekarang!');
    expect(accountSwitches(office.world)).toEqual([]);
    expect((await readSession('domain')).domain).toBe('dokter');
    expect(navigation.dispatch).not.toHaveBeenCalled();
  });

  test('who is logged out during a switch stays with the account that comes next, and it keeps its own rights', async () => {
    await switchAccount(await client, 0);
    // Emptied so that the wait below can't be met by the rights request of the switch just made.
    office.received = [];
    office.trouble({ match: 'mutGroupUserV2', does: 'late', ms: 200 });
    const switched = switchAccount(await client, 1);
    await waitFor(() => expect(office.bodies('mutGroupUserV2')).toHaveLength(1));
    // The rights of account 1 are still on their way when siti, at 0, logs out. The list becomes
    // drgmaya, drratna, so position 1 now means drratna. `switchAccount` handed `writeSession` the
    // count it had read at its start, so the late write is turned down, and as the count has moved
    // on it stays silent.
    await logoutOne(await client);
    expect(await switched).toBe(false);
    expect(await readSession('domain', 'aksesMenu', 'urutanAkun')).toEqual({ domain: 'dokter', aksesMenu: '[]', urutanAkun: '1' });
    expect(said()).toEqual([]);
  });

  // Logouts reach the server in the background, so this polls until no more devices are left than
  // expected and then compares the tenants in order. If the number never drops, the test runs into
  // its timeout.
  const left = async (tenants: string[]) => {
    while (devices(office.world).length > tenants.length) await new Promise((done) => setTimeout(done, 5));
    expect(devices(office.world).map(({ affid }) => affid)).toEqual(tenants);
  };

  test('logging out of one leaves the last of the others; out of all, none', async () => {
    await switchAccount(await client, 0);
    await logoutOne(await client);
    // With siti gone from 0, drgmaya moves to 0 and drratna to 1; the last one left becomes
    // active.
    expect(await readSession('domain', 'urutanAkun')).toEqual({ domain: 'dokter', urutanAkun: '1' });
    expect(wentTo()).toMatchObject({ payload: { name: 'AuthLoading' } });
    await left(['102', 'dk13']);
    await logoutAll(await client);
    expect((await readAccounts()).list).toEqual([]);
    await left([]);
  });

  test('a tenant hears of a logout from the account that leaves, once no other one uses it; a lost one is sent at the next start', async () => {
    // Now budi and siti both use tenant 101. When budi leaves, siti still needs the tenant's
    // messages on this phone, so the server isn't told; it is told only when siti leaves too.
    await enter('sehat', 'budi');
    const { token } = await readSession('token');
    const phones = devices(office.world).length;
    await logoutOne(await client);
    await switchAccount(await client, 0);
    expect(office.bodies('ravklogout')).toEqual([]);
    expect(devices(office.world)).toHaveLength(phones);

    office.trouble({ match: 'ravklogout', does: 'lost' });
    const leaving = await readSession('token');
    expect(leaving.token).not.toBe(token);
    await logoutOne(await client);
    await waitFor(() => expect(office.bodies('ravklogout')).toHaveLength(1));
    await sendLogouts(await client);
    await left(['102', 'dk13']);
    await sendLogouts(await client);
    const sent = office.received.filter(({ name }) => name.includes('ravklogout'));
    // One lost try and one repeat, both with siti's own token although another account is active
    // by then. The second `sendLogouts` found nothing left to send.
    expect(sent.map(({ headers }) => headers['x-token'])).toEqual([leaving.token, leaving.token]);
  });

  test('a logout under way does not sign out who comes next; a login that nobody waits for any more is taken back', async () => {
    await switchAccount(await client, 0);
    office.trouble({ match: 'ravklogout', does: 'late', ms: 300 });
    await logoutOne(await client);
    await enter('sehat', 'budi');
    const at = (request: string) => office.received.findLast(({ name }) => name.includes(request))!.at;
    // A login first waits for `logoutsSent`, so it can't overtake the logout that is held for 300
    // ms; the bound of 290 leaves some room for the timer.
    expect(at('zulogin') - at('ravklogout')).toBeGreaterThan(290);

    const typed = { domain: 'pbfnusa', username: 'hendra', password: 'rahasia', deviceid: 'push-1' };
    // `isWanted` says no from the start. The server accepts the login, but `keep` refuses to write
    // it, so the accepted account is noted for logout and no message is shown. Only the device
    // from budi's login stays for tenant 101.
    expect(await signIn(await client, 'zulogin', true, typed, () => false)).toBeUndefined();
    await waitFor(() => expect(office.bodies('ravklogout')).toHaveLength(2));
    await left(['102', 'dk13', '101']);
    expect(said()).toEqual([]);
  });

  test('while the phone can not read who is signed in, nobody is logged out', async () => {
    // Only the next read fails, so the check at the end can read the list again and find all three
    // accounts.
    jest.mocked(AsyncStorage.multiGet).mockRejectedValueOnce(new Error('busy'));
    expect(await logoutOne(await client)).toBe(false);
    expect(said()).toEqual(['Gagal keluar dari akun, silakan coba kembali.']);
    expect((await readAccounts()).list).toHaveLength(3);
  });

  // A list cut off in the middle can't be parsed, yet it mustn't keep the user signed in: the
  // session is emptied, and with nobody signed in the status check sends no request.
  test.each(['', '[{"datalogin":'])(
    'whoever logs out with the saved accounts "%s" is out, and the server is asked about him no more',
    async (listAkun) => {
      await setItem('listAkun', listAkun);
      await logoutOne(await client);
      expect(await readSession('token', 'domain')).toEqual({ token: '', domain: '' });
      expect(wentTo()).toMatchObject({ payload: { name: 'AuthLoading' } });
      await cekStatusUser(await client);
      expect(office.bodies('cek-status')).toEqual([]);
    },
  );

  test('a disabled user is told once, however many changes come, and only that account goes', async () => {
    await switchAccount(await client, 0);
    // The check has three results: false for a user in good standing, true for one who is refused,
    // and undefined when the server gave no verdict.
    expect(await cekStatusUser(await client)).toBe(false);
    office.do('disable-user', { username: 'siti' });
    expect(await Promise.all([1, 2, 3].map(async () => cekStatusUser(await client)))).toEqual([true, true, true]);
    expect(await cekStatusUser(await client)).toBe(true);
    expect(systemAlert).toHaveBeenCalledTimes(1);
    const leave = jest.mocked(systemAlert).mock.lastCall![2]![0]!.onPress!;
    // Pressing twice must remove one account only: of three, two stay, and the last of them is
    // active at 1.
    leave();
    leave();
    await left(['102', 'dk13']);
    expect(await readAccounts()).toMatchObject({ active: 1, list: [{}, {}] });
  });

  test('a server that gives no answer, or can not tell, is asked again after a minute, but not once the account has changed', async () => {
    // The real timer is kept before the fake ones replace it. `minute` jumps the fake clock and
    // then waits 300 real milliseconds, so that a request started by the jump can finish.
    const { setTimeout: wait } = globalThis;
    jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask'] });
    const asked = () => office.bodies('cek-status').length;
    const minute = async () => {
      jest.advanceTimersByTime(60_000);
      await new Promise((done) => wait(done, 300));
    };
    office.trouble({ match: 'cek-status', does: 'lost' });
    office.trouble({ match: 'cek-status', does: 'answer', body: { status: 0 }, times: 2 });
    expect(await cekStatusUser(await client)).toBeUndefined();
    await minute();
    await minute();
    // One first request and two repeats. The third got no verdict either, so another repeat would
    // be due; the logout that follows cancels it, and the number stays at 3.
    expect(asked()).toBe(3);
    await logoutOne(await client);
    await minute();
    expect(asked()).toBe(3);
    jest.useRealTimers();
  });
});

test('the only account leaves once, also when the server takes its tokens no more', async () => {
  await enter('sehat', 'siti');
  const noted = async () => JSON.parse((await getItem('serverLogouts')) ?? '[]');
  office.trouble({ match: 'ravklogout', does: 'answer', status: 401, body: {} });
  await logoutOne(await client);
  // The logout is noted in storage before `logoutOne` returns, so it can be sent again later if
  // this request gets lost. A 401 ends the matter: the note is dropped and not tried again.
  expect(await noted()).toHaveLength(1);
  await waitFor(async () => expect(await noted()).toEqual([]));
});

test.each([
  ['closes the notice of an ended session', 0],
  ['leaves the login that it led to', 1],
])('whoever %s is told again after a minute, but not while signing in', async (_, button) => {
  await enter('sehat', 'siti');
  jest.mocked(systemAlert).mockClear();
  jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask'] });
  await signInAgain();
  jest.mocked(systemAlert).mock.lastCall![2]![button]!.onPress!();
  await signInAgain();
  expect(systemAlert).toHaveBeenCalledTimes(1);
  jest.advanceTimersByTime(60_000);
  // Only the next look at the route finds the login screen, so that call stays silent. It doesn't
  // start a new minute either: the call after it shows the notice at once.
  jest.mocked(navigation.getCurrentRoute).mockReturnValueOnce({ key: '', name: 'loginScreen' });
  await signInAgain();
  expect(systemAlert).toHaveBeenCalledTimes(1);
  await signInAgain();
  expect(systemAlert).toHaveBeenCalledTimes(2);
  jest.useRealTimers();
});

/**
 * The trailing space and the capital are there on purpose: 'Budi ' and 'budi' count as the same
 * name, while 'bud' doesn't. A field that is missing or empty in the answer isn't held against the
 * user; only a differing value or `isActive: false` is.
 */
const session = { username: 'Budi ', tanggal_reset: '2026-01-01 00:00:00' };
test.each([
  ['another reset time', { tanggal_reset: '2026-02-02 00:00:00' }, true],
  ['no reset time', { isActive: true, tanggal_reset: '' }, false],
  ['the name that was typed otherwise', { username: 'budi' }, false],
  ['another name', { username: 'bud' }, true],
  ['no word on being active', {}, false],
  ['not active', { isActive: false }, true],
])('a user with %s: refused %s', (_, user, refused) => expect(isRefused(user, session)).toBe(refused));

test('an account block is asked for by name; a failure stands in its answer', async () => {
  const options = { client: await client };
  // The mode is checked before anything is sent, so this answer comes without a request. In the
  // next call the request itself fails, and the answer also names the operation under `menu`.
  expect(await DshbrdAkunGraphql('subscription', 'x', undefined, false, undefined, options)).toMatchObject({
    message: 'Invalid mode!',
    status: 0,
  });
  expect(await DshbrdAkunGraphql('mutation', 'ravkNothing', undefined, false, undefined, options)).toEqual({
    message: '[C0] Gagal mengambil data!',
    status: 0,
    count: 0,
    data: [],
    menu: 'ravkNothing',
  });
});
