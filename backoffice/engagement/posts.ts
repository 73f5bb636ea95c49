import dayjs from 'dayjs';

import { stored } from '@backoffice/cloud/storage';
import { BadRequest, type Feature, need } from '@backoffice/server/contract';
import { part, type World } from '@backoffice/server/world';
import { booksAt } from '@backoffice/world/outlets';

type Post = {
  statusid: number;
  appid: string;
  statusuid: string;
  obatid: number;
  tglstatus: string;
  status: string;
  statusgambar?: string | null;
  /** 0 a single post, 1 the first of several, 2 one of the others. */
  banyak: number;
};

let ids = 300;

const long =
  'Jadwal vaksin influenza bulan ini: setiap Sabtu pukul 09:00 sampai 12:00, di apotek kami. Mohon bawa kartu identitas dan datang 15 menit lebih awal. ' +
  'Anak di bawah 12 tahun didampingi orang tua. Keterangan lengkap ada di https://sehat.test/vaksin. Tempat terbatas, jadi daftarkan diri lebih dahulu lewat obrolan.';

/** What outlets post in their shops, the latest first. */
export const posts = part<Post[]>((world) => {
  const one = (hours: number, obatid: number, status: string): Post => {
    const tglstatus = dayjs(world.now).subtract(hours, 'hour').format('YYYY-MM-DD HH:mm:ss');
    return { statusid: (ids += 1), appid: '101', statusuid: '1', obatid, tglstatus, status, banyak: 0 };
  };
  return [
    one(4, 4, 'Diskon 10% untuk semua vitamin sampai akhir minggu.'),
    one(50, 0, long),
    one(170, 3, 'Sirup batuk anak sudah tersedia lagi.'),
  ];
});

const answered = (world: World, { statusuid: _, banyak: __, ...post }: Post) => {
  const { obatnama = '', obatkode = '' } = booksAt(world, post.appid).items.get(post.obatid) ?? {};
  return { ...post, obatnama, obatkode };
};

/** A post may only name a picture that is there. */
function checkPicture(world: World, appid: string, name?: string | null): void {
  if (name && !stored(world).has(`mart/status/public/local/${appid}/${name}.jpeg`)) throw new BadRequest(`no picture "${name}"`);
}

export const postings = {
  Query: {
    loadStatus2: ({ appid, statusuid, limit, offset }, { world, user }) => {
      if (appid !== user.tenant.affid || statusuid !== user.id) throw new BadRequest(`not the posts of ${appid}, ${statusuid}`);
      const rows = posts(world).filter((post) => post.appid === appid);
      return { status: rows.length ? 1 : 0, data: rows.slice(offset, offset + limit).map((post) => answered(world, post)) };
    },
  },
  Mutation: {
    insertStatus2: ({ obatid, ...post }, { world, user }) => {
      if (post.appid !== user.tenant.affid || post.statusuid !== user.id) throw new BadRequest('not your post');
      checkPicture(world, post.appid, post.statusgambar);
      posts(world).unshift({ ...post, obatid: obatid ?? 0, statusid: (ids += 1) });
      return { status: 1, message: 'Berhasil' };
    },
    updateStatus: ({ statusid, obatid, status, statusgambar = null }, { world, user }) => {
      const post = posts(world).find((one) => one.statusid === statusid && one.appid === user.tenant.affid);
      if (!post) return { status: 0, message: 'Status tidak ditemukan' };
      checkPicture(world, post.appid, statusgambar);
      Object.assign(post, { obatid: obatid ?? 0, status, statusgambar });
      return { status: 1, message: 'Berhasil' };
    },
    deleteStatus: ({ statusid }, { world, user }) => {
      const at = posts(world).findIndex((one) => one.statusid === statusid && one.appid === user.tenant.affid);
      if (at < 0) return { status: 0, message: 'Status tidak ditemukan' };
      posts(world).splice(at, 1);
      return { status: 1, message: 'Berhasil' };
    },
  },
  routes: {
    'POST mart/mob-status/detail-status': ({ body, world }) => {
      need(body, { statusid: 'number' });
      const post = posts(world).find(({ statusid }) => statusid === Number(body.statusid));
      // REST writes numbers as text
      return post ? { status: 1, data: { ...answered(world, post), obatid: String(post.obatid) } } : { status: 0 };
    },
  },
} satisfies Feature;
