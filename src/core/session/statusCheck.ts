import type { ApolloClient } from '@apollo/client';

import { systemAlert } from '#/core/device/alert';
import { joinUrl, postForm } from '#/core/server/post';
import { logoutOne } from '#/core/session/logout';
import { onSessionChanged, readSession, sessionCount, updateAccount } from '#/core/session/session';
import { branch } from '#/core/stage/branch';

type UserStatus = { status: number; isActive?: boolean; tanggal_reset?: string | null; username?: string | null };

/** A login leaves the name as it was typed, which it takes in capitals, or with the blank that a keyboard adds. */
const plain = (username: string) => username.trim().toLowerCase();

/** Disabled, given another password, or renamed since the sign-in. */
export const isRefused = (user: Omit<UserStatus, 'status'>, session: { tanggal_reset: string; username: string }): boolean =>
  user.isActive === false ||
  Boolean(user.tanggal_reset && session.tanggal_reset && user.tanggal_reset !== session.tanggal_reset) ||
  Boolean(user.username && session.username && plain(user.username) !== plain(session.username));

let running: Promise<boolean | undefined> | undefined;
let following: typeof running;
let repeat: ReturnType<typeof setTimeout> | undefined;
/** The session whose user has been told. */
let told = -1;

onSessionChanged(() => clearTimeout(repeat));

/**
 * Asks the back office whether the signed-in user may go on. If not, an alert that only leads out shows, and the answer is
 * true; false: all is well; nothing: the server couldn't tell and is asked again, or another account is active by now. One
 * check runs at a time: calls meanwhile share the one that follows it.
 */
export function cekStatusUser(client: ApolloClient): Promise<boolean | undefined> {
  if (running) following ??= running.then(() => start(client));
  return following ?? start(client);
}

function start(client: ApolloClient): Promise<boolean | undefined> {
  following = undefined;
  running = check(client).finally(() => (running = undefined));
  return running;
}

function askAgain(client: ApolloClient): undefined {
  clearTimeout(repeat);
  repeat = setTimeout(() => void cekStatusUser(client), 60_000);
}

async function check(client: ApolloClient): Promise<boolean | undefined> {
  const session = await readSession('appid', 'uid', 'tanggal_reset', 'username').catch(() => undefined);
  const asked = sessionCount();
  if (!session) return askAgain(client);
  // the question may have waited for one before it, and its user has left meanwhile
  if (!session.uid) return undefined;
  if (told === asked) return true;
  const url = joinUrl(branch.serverUrl7, 'user/cek-status');
  const answer = await postForm<UserStatus>(url, { a: session.appid, uid: session.uid }, { done: 'any' });
  if (asked !== sessionCount()) return undefined;
  clearTimeout(repeat);
  if (answer.kind !== 'done' || Number(answer.data?.status) !== 1) return askAgain(client);
  if (!isRefused(answer.data, session)) {
    const { username } = answer.data;
    // other requests take the name only as the server spells it
    if (username && username !== session.username)
      await updateAccount({ username }, asked).catch((error: Error) => console.log('user name:', error.message));
    return false;
  }
  told = asked;
  leadOut(client, asked);
  return true;
}

function leadOut(client: ApolloClient, asked: number): void {
  const leave = async () => {
    // only the account that was refused
    if (asked === sessionCount() && !(await logoutOne(client))) leadOut(client, asked);
  };
  systemAlert('', 'Anda tidak bisa masuk. Silakan menghubungi Admin. Terima kasih', [{ text: 'Keluar', onPress: () => void leave() }], {
    cancelable: false,
  });
}
