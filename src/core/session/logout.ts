import type { ApolloClient } from '@apollo/client';
import { StackActions } from '@react-navigation/native';

import { navigation } from '#/core/navigation/container';
import { graphql } from '#/core/server/graphql';
import { STATUS_ADD_ACCOUNT } from '#/core/session/addAccount';
import { clearSession, readAccounts, readSession, sessionCount, writeSession } from '#/core/session/session';

const qLogout = graphql(`
  mutation Logout($appid: String, $deviceid: String) {
    ravklogout(appid: $appid, deviceid: $deviceid) {
      status
      message
    }
  }
`);

const qLogoutDokter = graphql(`
  mutation LogoutDokter($appid: String, $deviceid: String) {
    ravklogoutDokter(appid: $appid, deviceid: $deviceid) {
      status
      message
    }
  }
`);

/** Signs this phone out of a tenant on the server: it gets no more of that tenant's notifications. Nobody waits for it. */
export async function hapusLog(client: ApolloClient, appid: string): Promise<void> {
  try {
    const { deviceid } = await readSession('deviceid');
    await client.mutate({ mutation: appid === 'dk13' ? qLogoutDokter : qLogout, variables: { appid, deviceid } });
  } catch (error) {
    console.log('server logout:', (error as Error).message);
  }
}

/** The start-up router opens what the session now allows. */
const startOver = () => navigation.isReady() && navigation.dispatch(StackActions.replace('AuthLoading'));

/** Signs out of every saved account. */
export async function logoutAll(client: ApolloClient): Promise<void> {
  const { list } = await readAccounts();
  await clearSession().catch((error: Error) => console.log('logout:', error.message));
  STATUS_ADD_ACCOUNT('logout');
  for (const { datalogin } of list) if (datalogin?.affid) void hapusLog(client, String(datalogin.affid));
  startOver();
}

/** Signs out of the active account; the last of the others becomes active. Without another one it signs out of all. */
export async function logoutOne(client: ApolloClient): Promise<void> {
  const asked = sessionCount();
  const { appid } = await readSession('appid');
  try {
    await writeSession(({ list, active }) => {
      if (!list[active]) throw new Error('the active account is not a saved one');
      const others = list.filter((_, at) => at !== active);
      return { list: others, active: others.length - 1 };
    }, asked);
  } catch (error) {
    console.log('logout of one account:', (error as Error).message);
    // a second tap must not log out the account that comes next
    if (asked !== sessionCount()) return;
    // whoever logs out must not stay in: there is no other account, or it could not be written
    return logoutAll(client);
  }
  void hapusLog(client, appid);
  startOver();
}
