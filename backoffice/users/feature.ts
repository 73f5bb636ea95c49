import { BadRequest, type Feature, type GraphCall, need } from '@backoffice/server/contract';
import { userChanged } from '@backoffice/sign-in/account';
import { type User, users } from '@backoffice/world/people';

const groups: Record<string, string> = { 1: 'Pemilik', 2: 'Administrator', 3: 'Apoteker', 4: 'Asisten Apoteker', 5: 'Kasir' };
const streets = ['Jl. Kenanga', 'Jl. Diponegoro', 'Jl. Gajah Mada', 'Jl. Anggrek', 'Jl. Pahlawan'];

const shown = (user: User) => ({
  user_id: Number(user.id),
  gr_id: Number(user.gr_id),
  username: user.username,
  nama_lengkap: user.name,
  email: user.email,
  alamat: `${streets[Number(user.id) % streets.length]} No. ${Number(user.id) * 3}, Yogyakarta`,
  logo: '',
  status: user.active ? 10 : 0,
  gr_nama: groups[user.gr_id] ?? '',
});

/** The users of the caller's own tenant, and of no other. */
function colleagues({ world, user }: GraphCall, appid: string) {
  if (appid !== user.tenant.affid) throw new BadRequest(`"${user.username}" doesn't belong to tenant "${appid}"`);
  return users(world).filter((one) => one.tenant === user.tenant);
}

export default {
  Query: {
    mnguserLoad: (args, call) => {
      need(args, { gr_id: 'number', appid: 'filled', cari: 'text', limit: 'number', offset: 'number', reg: 'filled' });
      const word = args.cari.toLowerCase();
      const found = colleagues(call, args.appid)
        .map(shown)
        .filter((one) =>
          [one.nama_lengkap, one.username, one.gr_nama, one.email, one.alamat].some((text) => text.toLowerCase().includes(word)),
        );
      return { status: 1, message: 'berhasil', data: found.slice(args.offset, args.offset + args.limit) };
    },
  },
  Mutation: {
    mnguserSetStatus: (args, call) => {
      need(args, {
        id: 'number',
        action: 'filled',
        uid: 'number',
        appid: 'filled',
        username: 'filled',
        ipaddress: 'text',
        kl_id: 'number',
        reg: 'filled',
        listCustom: 'list',
      });
      if (!['aktif', 'ubah'].includes(args.action)) throw new BadRequest(`action must be "aktif" or "ubah", got "${args.action}"`);
      const user = colleagues(call, args.appid).find((one) => Number(one.id) === args.id);
      if (!user || user.username !== args.username) throw new BadRequest(`user ${args.id} isn't called "${args.username}"`);
      const { gr_id } = call.user;
      if (!['1', '2'].includes(gr_id) || user.gr_id === gr_id) return { status: 0, message: '. Anda tidak berhak mengubah user ini.' };
      user.active = args.action === 'aktif';
      userChanged(call.office, user);
      return { status: 1, message: 'berhasil' };
    },
  },
} satisfies Feature;
