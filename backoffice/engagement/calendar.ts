import dayjs from 'dayjs';

import { BadRequest, type Feature, need } from '@backoffice/server/contract';
import { part, type World } from '@backoffice/server/world';
import type { User } from '@backoffice/world/people';

type Hours = { johari: number; jojamawal: string; jojamakhir: string; jo24jam: number };
type Slot = Hours & { joid: number; jostatus: number };
type Days = { jltanggalawal: string; jltanggalakhir: string };
type Holiday = Days & { jlid: number };

type Calendar = {
  /** 1 open, 2 closed. */
  shop: number;
  slots: Slot[];
  holidays: Holiday[];
};

let ids = 1000;

/** When a shop on the marketplace is open, by tenant. */
export const calendars = part<Map<string, Calendar>>((world) => {
  const hours = (johari: number, jojamawal: string, jojamakhir: string): Slot => {
    return { joid: (ids += 1), johari, jojamawal: `${jojamawal}:00`, jojamakhir: `${jojamakhir}:00`, jo24jam: 0, jostatus: 1 };
  };
  const holiday = (after: number, days: number): Holiday => {
    const first = dayjs(world.today).add(after, 'day');
    return { jlid: (ids += 1), jltanggalawal: first.format('YYYY-MM-DD'), jltanggalakhir: first.add(days, 'day').format('YYYY-MM-DD') };
  };
  const slots = [
    ...[1, 2, 3, 4, 5].map((day) => hours(day, '08:00', '21:00')),
    hours(6, '08:00', '12:00'),
    hours(6, '16:00', '21:00'),
    { ...hours(7, '09:00', '15:00'), jostatus: 2 },
  ];
  return new Map([['101', { shop: 1, slots, holidays: [holiday(12, 0), holiday(40, 6)] }]]);
});

function calendarOf(world: World, appid: string): Calendar {
  const all = calendars(world);
  if (!all.has(appid)) all.set(appid, { shop: 0, slots: [], holidays: [] });
  return all.get(appid)!;
}

/** Private doctors share a tenant, not their hours. */
function own(world: World, { id, tenant }: User, appid: string): Calendar {
  if (appid !== tenant.affid) throw new BadRequest(`not the calendar of ${appid}`);
  return calendarOf(world, tenant.domain === 'dokter' ? `${appid}/${id}` : appid);
}

const done = { status: 1, message: 'Berhasil', errorMessage: null };
const gone = { status: 0, message: 'Jadwal tidak ditemukan', errorMessage: null };

function checked(hours: Hours): Hours {
  const { johari, jojamawal, jojamakhir } = hours;
  const time = /^([01]\d|2[0-3]):[0-5]\d$/;
  if (!(johari >= 1 && johari <= 7) || !time.test(jojamawal) || !time.test(jojamakhir))
    throw new BadRequest(`no hours: ${JSON.stringify(hours)}`);
  return hours;
}

export const calendar = {
  Query: {
    jadOprLoad: ({ appid, limit, offset }, { world, user }) => {
      const { slots, shop } = own(world, user, appid);
      return { status: 1, stgstatustoko: shop, data: slots.slice(offset, offset + limit) };
    },
    jadLibLoad: ({ appid, limit, offset }, { world, user }) => {
      const data = own(world, user, appid).holidays.toSorted((a, b) => a.jltanggalawal.localeCompare(b.jltanggalawal));
      return { status: 1, data: data.slice(offset, offset + limit) };
    },
  },
  Mutation: {
    jadOprTambah: ({ datain: { appid, ...hours } }, { world, user }) => {
      own(world, user, appid).slots.push({ ...checked(hours), joid: (ids += 1), jostatus: 1 });
      return done;
    },
    jadOprUbah: ({ datain: { appid, ...hours }, joid }, { world, user }) => {
      const slot = own(world, user, appid).slots.find((one) => one.joid === joid);
      return slot ? (Object.assign(slot, checked(hours)), done) : gone;
    },
    jadOprToggle: ({ joid, jostatus }, { world, user }) => {
      if (jostatus !== 1 && jostatus !== 2) throw new BadRequest(`a slot is 1 or 2, not ${jostatus}`);
      const slot = own(world, user, user.tenant.affid).slots.find((one) => one.joid === joid);
      return slot ? (Object.assign(slot, { jostatus }), done) : gone;
    },
    jadOprHapus: ({ joid }, { world, user }) => {
      const all = own(world, user, user.tenant.affid);
      const rest = all.slots.filter((one) => one.joid !== joid);
      if (rest.length === all.slots.length) return gone;
      all.slots = rest;
      return done;
    },
    jadLibTambah: ({ datain: { appid, ...days } }, { world, user }) => {
      own(world, user, appid).holidays.push({ ...days, jlid: (ids += 1) });
      return done;
    },
    jadLibUbah: ({ datain: { appid, ...days }, jlid }, { world, user }) => {
      const holiday = own(world, user, appid).holidays.find((one) => one.jlid === jlid);
      return holiday ? (Object.assign(holiday, days), done) : gone;
    },
    jadLibHapus: ({ jlid }, { world, user }) => {
      const all = own(world, user, user.tenant.affid);
      const rest = all.holidays.filter((one) => one.jlid !== jlid);
      if (rest.length === all.holidays.length) return gone;
      all.holidays = rest;
      return done;
    },
  },
  routes: {
    'POST sales/mob-jadwal-operasional/load-jadwal': ({ body, world }) => {
      need(body, { appid: 'filled', limit: 'number', offset: 'number' });
      const { shop, slots } = calendarOf(world, body.appid);
      return { status: 1, stgstatustoko: shop, data: slots.slice(Number(body.offset), Number(body.offset) + Number(body.limit)) };
    },
    'POST sales/mob-jadwal-operasional/update-status-toko': ({ body, world }) => {
      need(body, { appid: 'filled', statustoko: 'number', reg: 'filled', uid: 'filled' });
      calendarOf(world, body.appid).shop = Number(body.statustoko);
      return { status: 1 };
    },
  },
} satisfies Feature;
