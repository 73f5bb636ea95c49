import type { ApolloClient } from '@apollo/client';
import { StackActions } from '@react-navigation/native';

import { navigation } from '#/core/navigation/container';
import { type Accounts, userOf } from '#/core/session/accounts';
import { STATUS_ADD_ACCOUNT } from '#/core/session/addAccount';
import { noteLogout, sendLogouts } from '#/core/session/serverLogout';
import { clearSession, readAccounts, sessionCount, writeSession } from '#/core/session/session';
import { snackError } from '#/core/ui/toast';

/** The start-up router opens what the session now allows. */
const startOver = () => navigation.isReady() && navigation.dispatch(StackActions.replace('AuthLoading'));

const log = (error: Error) => console.log('logout:', error.message);

/** Signs out of every saved account. */
export async function logoutAll(client: ApolloClient): Promise<void> {
  await readAccounts()
    .then(({ list }) => noteLogout(list))
    .catch(log);
  await clearSession().catch(log);
  STATUS_ADD_ACCOUNT('logout');
  sendLogouts(client).catch(log);
  startOver();
}

/** The saved accounts without the active one, which earlier releases may have saved twice; the last of them comes next. */
function withoutActive({ list, active }: Accounts): Accounts {
  const leaving = list[active];
  if (!leaving) throw new Error('the active account is not a saved one');
  const others = list.filter((one) => userOf(one) !== userOf(leaving));
  return { list: others, active: others.length - 1 };
}

/**
 * Signs out of the active account; the last of the others becomes active. Without another one it signs out of all. False:
 * the phone couldn't tell who is signed in, and everybody stays.
 */
export async function logoutOne(client: ApolloClient): Promise<boolean> {
  const asked = sessionCount();
  try {
    const { list, active } = await readAccounts();
    await noteLogout(list.slice(active, active + 1));
  } catch (error) {
    log(error as Error);
    snackError('Gagal keluar dari akun, silakan coba kembali.');
    return false;
  }
  try {
    await writeSession(withoutActive, asked);
  } catch (error) {
    log(error as Error);
    // whoever logs out must not stay in: there is no other account, or it could not be written. A second tap must not log
    // out the account that comes next
    if (asked === sessionCount()) await logoutAll(client);
    return true;
  }
  sendLogouts(client).catch(log);
  startOver();
  return true;
}
