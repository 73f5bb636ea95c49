import { realtime } from '@backoffice/cloud/realtime';
import type { Office } from '@backoffice/server/office';
import { issueTokens } from '@backoffice/server/tokens';
import { type User, users } from '@backoffice/world/people';
import type { Account } from '#/core/session/accounts';

import { menuRights } from './menus';

/** What a login tells of the user; `imgUrl` is where the pictures lie. */
export function loginData({ id, tenant, username, name, gr_id, tanggal_reset, doctor }: User, imgUrl: string) {
  const { affid, domain, kl_id, app_jenis, app_reg } = tenant;
  const linked = doctor?.dokid && {
    dokid: doctor.dokid,
    pgdokid: doctor.dokid,
    doknama: name,
    dokspesialis: doctor.specialty,
    doknostr: doctor.nostr,
    dokfoto: '',
  };
  return {
    affid,
    domain,
    kl_id,
    app_jenis,
    app_reg,
    id,
    username,
    gr_id,
    tanggal_reset,
    imgUrl,
    gak: false,
    errors: [],
    kl_nama: tenant.name,
    kl_logo: 'outlet.png',
    apt_nama: tenant.name,
    apt_logo: 'outlet.png',
    logo: 'UserDefault.png',
    nama_lengkap: name,
    lvl: gr_id === '1' ? 1 : 2,
    dokid: doctor?.dokid ?? 0,
    dataDokterPG: linked ? JSON.stringify(linked) : '',
    nostr: doctor?.nostr,
    dr_spclst: doctor?.specialty,
    gr_pjstok: '0',
  };
}

/** The account that a login of this user leaves on the phone, for tests that start signed in. */
export function savedAccount({ world }: Office, username: string, imgUrl = '/app/foto/'): Account {
  const user = users(world).find((one) => one.username === username);
  if (!user) throw new Error(`nobody is called "${username}"`);
  const { Items, Items1, menumini } = menuRights({ gr_id: user.gr_id, app_jenis: user.tenant.app_jenis });
  const rights = user.tenant.domain === 'dokter' ? {} : { aksesMenu: Items1, aksesMenuHead: Items, aksesMenuMini: menumini };
  return { datalogin: { ...loginData(user, imgUrl), deviceid: 'push-id', ...rights }, token: issueTokens(world, user) };
}

/** Tells the user's phones that something about the user has changed. */
export const userChanged = (office: Office, { id, tenant }: User): void =>
  realtime(office).update(`status_user/${tenant.affid}/${id}`, { date: Date.now() });
