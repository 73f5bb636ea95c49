import type { ApolloClient } from '@apollo/client';
import { CommonActions } from '@react-navigation/native';

import { systemAlert } from '#/core/device/alert';
import { getSekarang } from '#/core/format/dates';
import { navigation } from '#/core/navigation/container';
import { isRefusal } from '#/core/server/graphClient';
import type { Account } from '#/core/session/accounts';
import { readAccounts, sessionCount, writeSession } from '#/core/session/session';
import { snackError, snackWarning } from '#/core/ui/toast';
import { mutatSwitchLog } from '#/sign-in/documents';
import { networkFailed } from '#/sign-in/login';
import { withMenuRights } from '#/sign-in/menuRights';

export { logoutAll, logoutOne } from '#/core/session/logout';

function logSwitch(client: ApolloClient, { id, deviceid, domain, affid }: Account['datalogin']): void {
  const input = JSON.stringify({ id, deviceid, tt: domain, tgllogin: getSekarang(), app_id: affid });
  client.mutate({ mutation: mutatSwitchLog, variables: { input }, fetchPolicy: 'no-cache' }).catch(() => undefined);
}

/**
 * Makes the saved account at that position the active one and opens its home; shows by itself what went wrong. False: the
 * account stayed as it was, and the list of accounts stays open.
 */
export async function switchAccount(client: ApolloClient, position: number): Promise<boolean> {
  const asked = sessionCount();
  const { list, active } = await readAccounts();
  const chosen = list[position];
  if (!chosen) return false;
  if (position === active) {
    snackWarning('Anda memilih akun yang sekarang!');
    return true;
  }
  const { datalogin } = chosen;
  const isDoctor = datalogin.domain === 'dokter';
  // an account whose session has ended keeps its rights: its home tells the user and leads to the login
  const lost = (error: unknown) => (isRefusal(error) ? chosen : ('lost' as const));
  const account = isDoctor ? chosen : await withMenuRights(client, chosen).catch(lost);
  if (account === 'lost') {
    snackError(networkFailed);
    return false;
  }
  if (!account) {
    const message = 'Anda tidak memiliki akses menu. Silakan menghubungi Admin apotek Anda. Terima kasih';
    systemAlert('Informasi', message, [{ text: 'Tutup' }], { cancelable: false });
    return false;
  }
  try {
    await writeSession(({ list: now }) => ({ list: now.map((one, at) => (at === position ? account : one)), active: position }), asked);
  } catch (error) {
    console.log('switchAccount', (error as Error).message);
    // logged out while the rights were loading: another home is open, and the position may mean another account
    if (asked === sessionCount()) snackError('Gagal mengganti akun, silakan coba kembali.');
    return false;
  }
  if (!isDoctor) logSwitch(client, datalogin);
  // no screen of the account before stays below
  navigation.dispatch(CommonActions.reset({ index: 0, routes: [{ name: isDoctor ? 'HomeDokter' : 'Home' }] }));
  return true;
}
