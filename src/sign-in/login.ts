import type { ApolloClient } from '@apollo/client';

import { systemAlert } from '#/core/device/alert';
import { getItem, setItem } from '#/core/device/keyValue';
import { getSekarang } from '#/core/format/dates';
import type { ResultOf } from '#/core/server/graphql';
import { type Account, type Accounts, userOf } from '#/core/session/accounts';
import { isOutlet } from '#/core/session/outlet';
import { logoutsSent, noteLogout, sendLogouts } from '#/core/session/serverLogout';
import { writeSession } from '#/core/session/session';
import { snackError, snackWarning } from '#/core/ui/toast';
import { mutatLogin, mutatLoginDok } from '#/sign-in/documents';
import { withMenuRights } from '#/sign-in/menuRights';

/** The login mutation: `zulogin` for outlets and wholesalers, `zuLoginDctr` for private doctors. */
export type LoginKind = 'zulogin' | 'zuLoginDctr';

type Credentials = { domain: string; username: string; password: string; deviceid: string };

type Answer = ResultOf<typeof mutatLogin>['zulogin'];

/** Shown when a request of the sign-in screens got no answer. */
export const networkFailed = ' Network request failed, Periksa versi aplikasi dan koneksi internet Anda!';

const wrongData = 'Pastikan memasukkan data login yang benar';

async function ask(
  client: ApolloClient,
  kind: LoginKind,
  { domain, username, password, deviceid }: Credentials,
): Promise<Answer | undefined> {
  const variables = { inputLogin: { tt: domain, username, password, deviceid, tgllogin: getSekarang() } };
  if (kind === 'zulogin') return (await client.mutate({ mutation: mutatLogin, variables, fetchPolicy: 'no-cache' })).data?.zulogin;
  return (await client.mutate({ mutation: mutatLoginDok, variables, fetchPolicy: 'no-cache' })).data?.zuLoginDctr;
}

/** The saved accounts with the one that signs in: in its old place when it was there, else last. */
function withAccount(list: Account[], account: Account): Accounts {
  const user = userOf(account);
  const place = list.findIndex((one) => userOf(one) === user);
  const others = list.filter((one) => userOf(one) !== user);
  const active = place < 0 ? others.length : place;
  return { list: [...others.slice(0, active), account, ...others.slice(active)], active };
}

/** What is wrong with the answer, as a way to say it; nothing when it lets the user in. */
function complaint(answer: Answer | undefined, kind: LoginKind, wholesaler: boolean): (() => void) | undefined {
  const login = answer?.datalogin;
  if (answer && login?.gak == null) return () => systemAlert('', 'Gateway Timeout 504');
  if (login?.gak) return () => snackError(login.errors?.[0]?.message || wrongData);
  if (!answer?.token?.token) return () => snackWarning('Terjadi kesalahan saat login, harap coba lagi');
  if (kind === 'zulogin' && wholesaler !== isOutlet(login?.app_jenis, 'wholesaler')) return () => snackError(wrongData);
  return undefined;
}

/**
 * Signs in and makes the account the active one; shows by itself what went wrong. `wholesaler`: the form was opened from the
 * wholesalers' card. `isWanted`: the user still waits for it; whoever has left the form stays with the account in use. Gives
 * where to go on, or nothing when nobody was signed in: 'home' by way of the start-up router, or the 'terms' as long as this
 * phone has not accepted them.
 */
export async function signIn(
  client: ApolloClient,
  kind: LoginKind,
  wholesaler: boolean,
  typed: Credentials,
  isWanted: () => boolean = () => true,
): Promise<'home' | 'terms' | undefined> {
  const problem = await enter(client, kind, wholesaler, typed, isWanted);
  if (!problem) return (await getItem('agreement')) ? 'home' : 'terms';
  if (isWanted()) problem();
  return undefined;
}

/** Signs in, or gives what stood in the way, as a way to say it. */
async function enter(
  client: ApolloClient,
  kind: LoginKind,
  wholesaler: boolean,
  typed: Credentials,
  isWanted: () => boolean,
): Promise<(() => void) | undefined> {
  await logoutsSent();
  let answer: Answer | undefined;
  try {
    answer = await ask(client, kind, typed);
  } catch (error) {
    console.log('login:', (error as Error).message);
    return () => snackError(networkFailed);
  }
  const { username, deviceid } = typed;
  const accepted = answer?.token?.token ? ({ ...answer, datalogin: { ...answer.datalogin, username, deviceid } } as Account) : undefined;
  const problem = complaint(answer, kind, wholesaler) ?? (accepted && (await keep(client, kind, accepted, isWanted)));
  // the server has let somebody in who isn't signed in here: it would send the outlet's orders to this phone
  if (problem && accepted)
    noteLogout([accepted])
      .then(() => sendLogouts(client))
      .catch((error: Error) => console.log('login taken back:', error.message));
  return problem;
}

/** Writes the session of who was let in, or gives what stood in the way. */
async function keep(client: ApolloClient, kind: LoginKind, accepted: Account, isWanted: () => boolean): Promise<(() => void) | undefined> {
  const account = kind === 'zulogin' ? await withMenuRights(client, accepted).catch(() => undefined) : accepted;
  if (!account) return () => systemAlert('', 'Login Gagal! Silakan mencoba kembali. Kode: 477');
  try {
    await writeSession(({ list }) => {
      if (!isWanted()) throw new Error('the form was left');
      return withAccount(list, account);
    });
  } catch (error) {
    console.log('[L01] gagal multiset Async Storage', (error as Error).message);
    return () => systemAlert('', 'Login Gagal! Silakan mencoba kembali. Kode: L01');
  }
  return undefined;
}

/** This phone accepts the terms; no logout takes that back. */
export const agree = (): Promise<void> => setItem('agreement', 'true');
