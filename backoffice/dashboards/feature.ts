import { settingsOf } from '@backoffice/sale/settings';
import { BadRequest, type Feature, type GraphCall } from '@backoffice/server/contract';
import { part } from '@backoffice/server/world';
import type { Account, Books } from '@backoffice/world/books';
import { cash, sumOf } from '@backoffice/world/facts';
import { booksOf, branchesOf } from '@backoffice/world/outlets';
import { ownTenant } from '@backoffice/world/people';
import { dayOf, spanOf } from '@backoffice/world/report';

import { customerFigures } from './customers';
import { financeFigures } from './finance';
import { followersOf } from './followers';
import { forecast } from './forecast';
import { medicineFigures } from './medicine';
import { type InfoPopUp, notices, pop, versions } from './notices';
import { homeFigures } from './sales';

/** What lies on the outlet's accounts of a kind. */
const balance = (books: Books, wanted: Account['group']) => {
  const money = cash(books);
  return sumOf(books.accounts.values(), ({ akid, group }) => (group === wanted ? money.get(akid)! : 0));
};

/** Tenants, by domain, whose staff may order trainers. */
const whiteList = part(() => new Set(['melati']));

/** The books that a dashboard asks for, and nobody else's. */
function own({ a, reg, periode = 1 }: { a: string; reg: string; periode?: number }, { world, user }: GraphCall) {
  ownTenant(user, { affid: a, reg });
  if (![1, 2, 3].includes(periode)) throw new BadRequest(`there is no period ${periode}`);
  return booksOf(world, user, a);
}

export default {
  Query: {
    mainMenuDashboard: (asked, call) => homeFigures(own(asked, call), asked.periode, dayOf(asked.tanggal)),
    mainMenuKeuangan: (asked, call) => {
      const branches = branchesOf(call.world, asked.a).map(({ affid }) => booksOf(call.world, call.user, affid));
      return { status: 1, message: 'ok', ...financeFigures(own(asked, call), asked.periode, dayOf(asked.tanggal), asked.akses, branches) };
    },
    loadDashboardObat: (asked, call) => ({
      status: 1,
      message: 'ok',
      errorMessage: '',
      data: medicineFigures(own(asked, call), asked.periode, dayOf(asked.tanggal), asked.akses),
    }),
    mainMenuForecast: (asked, call) => {
      const [from, to] = [spanOf(asked)[0], spanOf({ ...asked, bulan: asked.bulan1 })[1]];
      const months = (Number(to.slice(0, 4)) - Number(from.slice(0, 4))) * 12 + Number(to.slice(5, 7)) - Number(from.slice(5, 7)) + 1;
      return { status: 1, message: 'ok', data: forecast(own(asked, call), [from, to], months) };
    },
    mainMenuCustomer: (asked, call) => {
      const months = { 1: 3, 2: 6, 3: 12 }[asked.combomob as 1 | 2 | 3];
      if (!months) throw new BadRequest(`there is no period ${asked.combomob}`);
      return {
        status: 1,
        message: 'ok',
        data: customerFigures(own(asked, call), dayOf(asked.date), months, asked.akses, asked.jenis === 12),
      };
    },
    loadFollower: ({ appid, limit, offset, jenis }, { world, user }) => ({
      status: 1,
      message: 'ok',
      data: followersOf(world, ownTenant(user, { affid: appid }).affid, jenis).slice(offset, offset + limit),
    }),
  },
  Mutation: {
    mainMenuWhiteList: ({ t }, { world }) => ({ status: whiteList(world).has(t) ? 1 : 0 }),
    mutFollowerCount: ({ appid }, { world, user }) => {
      const { affid } = ownTenant(user, { affid: appid });
      const books = booksOf(world, user);
      const [totalapotek, totalklinik] = [1, 2].map((kind) => followersOf(world, affid, kind).length);
      return {
        status: 1,
        message: 'ok',
        data: [{ totalapotek, totalklinik }],
        saldoDompi: balance(books, 'dompi'),
        saldoTikro: balance(books, 'tikro'),
      };
    },
    infoPopUpV3: (_, { world }) => notices(world),
    mutCekVersiZuMob: ({ inputUpdateVersiApp: { versi } }, { world }) => {
      const { least, ...notice } = versions(world);
      return Number(versi) < least ? { status: false, ...notice } : { status: true, level: '', message: '', type: '' };
    },
    mainMenuDashboardInfoSeting: ({ a, r }, { world, user }) => {
      const { promotion } = settingsOf(world, ownTenant(user, { affid: a, reg: r }).affid);
      const lines = { Membership: promotion.stgmemberdiskonstatus === '1', 'WA Marketing': false, DirozaDevi: true };
      return { status: 1, message: 'ok', infoSeting: Object.entries(lines).map(([name, on]) => `${name} : ${on ? 'ON' : 'OFF'}`) };
    },
    setLogMetadata: () => ({ status: 1 }),
  },
  door: {
    /** announce { imjudul: 'Promo', imketerangan: 'Diskon 10 %', imurl, imtombol }; with `banner: true` it stands on the home instead */
    announce: ({ banner, ...text }: Partial<InfoPopUp> & { banner?: boolean }, { world }) => {
      const list = notices(world)[banner ? 'dataBanner' : 'data'];
      list.push(pop(notices(world).data.length + notices(world).dataBanner.length + 1, text, world.now));
    },
    /** least-version { least: 9, level: 'force', type: 'Versi Baru', message: 'Perbarui aplikasi' } */
    'least-version': (change: Partial<ReturnType<typeof versions>>, { world }) => void Object.assign(versions(world), change),
  },
} satisfies Feature;
