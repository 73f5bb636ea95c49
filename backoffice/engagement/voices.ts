import dayjs from 'dayjs';

import { BadRequest, type Feature } from '@backoffice/server/contract';
import { part, type World } from '@backoffice/server/world';
import { booksAt } from '@backoffice/world/outlets';

import { patientOf } from './chat';

type Reply = { detailid: number; diskusi: string; tgldiskusi: string; pengirim: number; nama: string; foto: string | null };
type Discussion = {
  diskusiid: number;
  appid: string;
  userid: number;
  obatid: number;
  diskusi: string;
  tgldiskusi: string;
  fresh: boolean;
  replies: Reply[];
};
type Review = {
  ulasanid: number;
  appid: string;
  userid: number;
  obatid: number;
  komentar: string;
  bintang: string;
  tglulas: string;
  balasan?: string;
  tglbalas?: string;
};

let ids = 500;
const ago = (world: World, hours: number) => dayjs(world.now).subtract(hours, 'hour').format('YYYY-MM-DD HH:mm:ss');

const reply = (world: World, pengirim: number, userid: number, diskusi: string, tgldiskusi = world.now): Reply => ({
  detailid: (ids += 1),
  diskusi,
  tgldiskusi,
  pengirim,
  nama: pengirim === 1 ? 'Apotek Sehat Sentosa' : patientOf(userid).nama_lengkap,
  foto: null,
});

/** What customers of the marketplace ask in public, the latest first. */
export const discussions = part<Discussion[]>((world) => {
  const one = (userid: number, obatid: number, hours: number, diskusi: string, answer?: string): Discussion => ({
    diskusiid: (ids += 1),
    appid: '101',
    userid,
    obatid,
    diskusi,
    tgldiskusi: ago(world, hours),
    fresh: !answer,
    replies: answer ? [reply(world, 1, userid, answer, ago(world, hours - 1))] : [],
  });
  return [
    one(91, 4, 3, 'Apakah aman untuk ibu menyusui?'),
    one(102, 9, 26, 'Isinya berapa tablet per strip?', '10 tablet, Kak.'),
    one(88, 2, 75, 'Bisa dikirim hari Minggu?', 'Bisa, sebelum jam 14:00.'),
  ];
});

/** Reviews of the marketplace, the latest first. */
export const reviews = part<Review[]>((world) => {
  const one = (userid: number, obatid: number, hours: number, bintang: string, komentar: string, balasan?: string): Review => {
    const review = { ulasanid: (ids += 1), appid: '101', userid, obatid, bintang, komentar, tglulas: ago(world, hours) };
    return balasan ? { ...review, balasan, tglbalas: ago(world, hours - 2) } : review;
  };
  return [
    one(93, 3, 5, '4.5', 'Pengiriman cepat, kemasan rapi'),
    one(97, 7, 30, '2', 'Kotaknya penyok'),
    one(88, 1, 52, '5', 'Asli dan lebih murah', 'Terima kasih, Bu Sari!'),
  ];
});

const itemFields = (world: World, appid: string, obatid: number) => {
  const item = booksAt(world, appid).items.get(obatid);
  return { obatid, obatnama: item?.obatnama ?? '', obatfoto: item?.obatfoto || null };
};

const pageOf = <T>(rows: T[], { offset, limit }: { offset: number; limit: number }) => ({
  status: rows.length ? 1 : 0,
  data: rows.slice(offset, offset + limit),
});

export const voices = {
  Query: {
    loadListDiskusi: ({ appid, ...page }, { world, user }) => {
      if (appid !== user.tenant.affid) throw new BadRequest(`not the discussions of ${appid}`);
      const rows = discussions(world).filter((one) => one.appid === appid);
      return pageOf(
        rows.map(({ fresh, replies, ...one }) => ({
          ...one,
          ...patientOf(one.userid),
          ...itemFields(world, appid, one.obatid),
          jumlahchat: replies.length + 1,
          flagdiskusi: fresh ? 1 : 0,
        })),
        page,
      );
    },
    loadDetailDiskusi: ({ diskusiid }, { world, user }) => {
      const one = discussions(world).find((row) => row.diskusiid === diskusiid && row.appid === user.tenant.affid);
      if (!one) return { status: 0, message: 'Diskusi tidak ditemukan', data: null };
      one.fresh = false;
      return { status: 1, message: '', data: { ...one, ...patientOf(one.userid), ...itemFields(world, one.appid, one.obatid) } };
    },
    loadChatDiskusi: ({ diskusiid, ...page }, { world }) => {
      const one = discussions(world).find((row) => row.diskusiid === diskusiid);
      return pageOf((one?.replies ?? []).toReversed(), page);
    },
    loadListUlasan: ({ appid, type, ...page }, { world, user }) => {
      if (appid !== user.tenant.affid) throw new BadRequest(`not the reviews of ${appid}`);
      const rows = reviews(world).filter((one) => one.appid === appid && (one.balasan !== undefined) === (type === 1));
      return pageOf(
        rows.map((one) => ({ ...one, ...patientOf(one.userid), ...itemFields(world, appid, one.obatid) })),
        page,
      );
    },
  },
  Mutation: {
    actionTambahDiskusi: ({ diskusiid, diskusi, tgldiskusi, pengirim }, { world, user }) => {
      const one = discussions(world).find((row) => row.diskusiid === diskusiid && row.appid === user.tenant.affid);
      if (!one) return { status: 0, message: 'Diskusi tidak ditemukan' };
      one.replies.push(reply(world, pengirim, one.userid, diskusi, tgldiskusi));
      return { status: 1, message: 'Berhasil' };
    },
    actionTambahBalasan: ({ ulasanid, balasan, tglbalas }, { world, user }) => {
      const one = reviews(world).find((row) => row.ulasanid === ulasanid && row.appid === user.tenant.affid);
      if (!one) return { status: 0, message: 'Ulasan tidak ditemukan' };
      if (one.balasan !== undefined) return { status: 0, message: 'Ulasan sudah dibalas' };
      Object.assign(one, { balasan, tglbalas });
      return { status: 1, message: 'Berhasil' };
    },
  },
} satisfies Feature;
