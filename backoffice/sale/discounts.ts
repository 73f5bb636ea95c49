import { BadRequest, type GraphCall, need } from '@backoffice/server/contract';
import { part } from '@backoffice/server/world';
import { ownTenant, type User, users } from '@backoffice/world/people';

/** Discounts that a right-holder has opened for a colleague: number and whom for. */
const unlocks = part<Map<number, string>>(() => new Map());

const mayDiscount = (user: User) => ['1', '2', '3'].includes(user.gr_id);

function read(text: string, { user }: GraphCall, fields: Parameters<typeof need>[1]) {
  const asked = JSON.parse(text) as Record<string, string>;
  need(asked, { a: 'filled', reg: 'filled', device: 'filled', ...fields });
  ownTenant(user, { affid: asked.a ?? '', reg: asked.reg });
  if (asked.device !== 'kora') throw new BadRequest('device must be "kora"');
  return asked;
}

export function checkDiscount(text: string, call: GraphCall) {
  read(text, call, { uid: 'filled' });
  return mayDiscount(call.user) ? { status: 1, message: 'Akses diskon aktif' } : { status: 0, message: 'Anda tidak memiliki akses diskon' };
}

export function unlockDiscount(text: string, call: GraphCall) {
  const { uname, upass, usid = '', umain } = read(text, call, { usid: 'filled', uname: 'filled', upass: 'filled', umain: 'filled' });
  if (umain !== call.user.tenant.domain) throw new BadRequest(`umain must be "${call.user.tenant.domain}"`);
  const holder = users(call.world).find(
    (user) => user.tenant === call.user.tenant && user.username === uname?.toLowerCase() && user.password === upass && user.active,
  );
  if (!holder) return { status: 0, message: 'Username atau password salah!' };
  if (!mayDiscount(holder)) return { status: 0, message: 'User tidak memiliki akses untuk mengubah diskon!' };
  const open_id = unlocks(call.world).size + 1;
  unlocks(call.world).set(open_id, usid);
  return { status: 1, message: 'Diskon berhasil dibuka', open_id };
}

export function lockDiscount(text: string, call: GraphCall) {
  const { open_id } = read(text, call, { uid: 'text', 'open_id?': 'any' });
  // who holds the right locks without having unlocked
  if (open_id ? !unlocks(call.world).has(Number(open_id)) : !mayDiscount(call.user))
    return { status: 0, message: 'Akses diskon tidak ditemukan!' };
  return { status: 1, message: 'Diskon berhasil dikunci' };
}
