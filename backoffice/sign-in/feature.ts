import { BadRequest, type Feature, need, type Resolver } from '@backoffice/server/contract';
import { expireTokens, issueTokens } from '@backoffice/server/tokens';
import { part, type World } from '@backoffice/server/world';
import { ownTenant, type User, users } from '@backoffice/world/people';

import { loginData, userChanged } from './account';
import { help } from './help';
import { menuRights } from './menus';

/** The phones that are signed in to a tenant and get its notifications. */
export const devices = part<{ affid: string; deviceid: string }[]>(() => []);
export const accountSwitches = part<Record<string, string>[]>(() => []);

const refused = (path: string, message: string) => ({ datalogin: { gak: true, errors: [{ path, message }] }, token: null });

const login =
  (forDoctors: boolean): Resolver =>
  ({ inputLogin: { tt, username, password, deviceid } }, { world, headers }) => {
    const people = users(world).filter(({ tenant }) => tenant.domain === tt.toLowerCase() && (tenant.domain === 'dokter') === forDoctors);
    if (!people.length) return refused('domain', 'Domain tidak ditemukan');
    const user = people.find((one) => one.username === username.toLowerCase() && one.password === password);
    if (!user) return refused('password', 'Username atau password salah');
    if (!user.active) return refused('username', 'Akun Anda tidak aktif. Silakan menghubungi Admin.');
    if (deviceid) devices(world).push({ affid: user.tenant.affid, deviceid });
    return { datalogin: loginData(user, `http://${headers.host}/app/foto/`), token: issueTokens(world, user) };
  };

const logout: Resolver = ({ appid, deviceid }, { world, user }) => {
  ownTenant(user, { affid: appid });
  const all = devices(world);
  all.splice(0, all.length, ...all.filter((one) => one.affid !== appid || one.deviceid !== deviceid));
  return { status: 1, message: 'ok' };
};

function find(world: World, { username, domain }: { username: string; domain?: string }): User {
  const user = users(world).find((one) => one.username === username && (!domain || one.tenant.domain === domain));
  if (!user) throw new BadRequest(`nobody is called "${username}"`);
  return user;
}

export default {
  Query: help.Query,
  Mutation: {
    ...help.Mutation,
    zulogin: login(false),
    zuLoginDctr: login(true),
    mutGroupUserV2: ({ inputMenuGroup }) => menuRights(inputMenuGroup),
    zuswitchlog: ({ input }, { world }) => {
      const entry = JSON.parse(input);
      need(entry, { id: 'filled', deviceid: 'text', tt: 'filled', tgllogin: 'filled', app_id: 'filled' });
      accountSwitches(world).push(entry);
      return { status: 1 };
    },
    ravklogout: logout,
    ravklogoutDokter: logout,
  },
  open: [...help.open, 'zulogin', 'zuLoginDctr'],
  routes: {
    ...help.routes,
    'POST sales/user/cek-status': ({ body, world }) => {
      need(body, { a: 'filled', uid: 'filled' });
      const user = users(world).find(({ id, tenant }) => id === body.uid && tenant.affid === body.a);
      if (!user) return { status: 0, message: 'User tidak ditemukan' };
      return { status: 1, isActive: user.active, tanggal_reset: user.tanggal_reset, username: user.username };
    },
    'POST doctor/backend-data-registrasi/get-custom': ({ body, world }) => {
      need(body, { uid: 'filled' });
      const user = users(world).find(({ id, tenant }) => id === body.uid && tenant.domain === 'dokter');
      // the practice's owner has the bridge to BPJS PCare
      return { status: 1, data: user?.gr_id === '1' ? { 121: 1 } : {} };
    },
  },
  door: {
    'disable-user': (who, { world, office }) => {
      const user = find(world, who);
      user.active = false;
      userChanged(office, user);
    },
    'reset-password': ({ password, ...who }, { world, office }) => {
      const user = find(world, who);
      Object.assign(user, { password, tanggal_reset: world.now });
      userChanged(office, user);
    },
    'expire-tokens': (who, { world }) => expireTokens(world, find(world, who)),
  },
} satisfies Feature;
