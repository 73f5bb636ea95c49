import type { Navigation, RouteName } from '#/core/navigation/types';
import { readSession } from '#/core/session/session';
import { accountsForPage } from '#/core/web-page/identity';

import type { MenuItem } from './catalogue';

/** Who is signed in, in the form that the back office's pages know. */
async function readUsrInfo() {
  const session = await readSession(
    'appid',
    'kl_logo',
    'apt_logo',
    'kl_nama',
    'apt_nama',
    'imgUri',
    'gr_id',
    'app_jenis',
    'dokid',
    'lvl',
    'listAkun',
    'urutanAkun',
    'kl_id',
    'reg',
    'nama_lengkap',
    'username',
    'aksesMenuHead',
    'domain',
    'uid',
    'token',
    'refreshToken',
  );
  const { appid, imgUri: uris, aksesMenuHead: menuHead, token: _, refreshToken: __, ...same } = session;
  return { ...same, a: appid, app_id: appid, appid, uris, menuHead, listAkun: accountsForPage(session) };
}

/** Opens the screen or the page behind a menu entry. */
export async function openMenuItem(navigation: Pick<Navigation, 'navigate'>, { mnroute, stack, params }: MenuItem): Promise<void> {
  const usrInfo = await readUsrInfo();
  const all = { ...params, usrInfo, reg: usrInfo.reg, affid: usrInfo.appid, gr_id: usrInfo.gr_id };
  if (stack) navigation.navigate(stack, { screen: mnroute, params: all });
  else navigation.navigate(mnroute as RouteName, all);
}
