/*
 * Holds the weekly hours at which doctors visit patients at home and lets an outlet search,
 * switch, delete and save them. The rows of all outlets lie in one array per world, which the
 * handlers change in place. Handlers reach existing rows through rowsOf, which narrows them to the
 * caller's outlet and gives seeded rows their service. A doctor is known here by pgdokid, the
 * outlet's number times ten plus dokid, so doctor 3 of outlet 101 is 1013.
 */
import { BadRequest, type Feature } from '@backoffice/server/contract';
import { part, type World } from '@backoffice/server/world';
import type { Books } from '@backoffice/world/books';
import { booksOf } from '@backoffice/world/outlets';
import type { User } from '@backoffice/world/people';
import { doctors } from '@backoffice/world/seeds/people';

type Slot = { jhid: number; jhhari: number; jhjamawal: string; jhjamakhir: string; jh24jam: number; jhstatus: number };
type Row = Slot & { a: string; pgdokid: number; posgrobatid: number };

/**
 * Raised before each use, so the first row gets 501. The seed and simpanJadwal share it, which
 * keeps a new row from taking the number of a seeded one.
 */
let ids = 500;

const services = (books: Books) => [...books.items.values()].filter(({ obatjenis }) => obatjenis === 'JASA');

const practitioner = doctors.find(({ dokspesialis }) => dokspesialis === 'Umum')!;

/** When doctors come to their patients' homes, for every outlet. */
export const careRows = part<Row[]>(() =>
  ['101', '102'].flatMap((a) =>
    [
      [1, '08:00', '10:00'],
      [3, '00:00', '00:00'],
      [1, '13:00', '15:00'],
    ].map(([jhhari, jhjamawal, jhjamakhir]) => ({
      ...{
        a,
        pgdokid: Number(a) * 10 + practitioner.dokid,
        posgrobatid: 0,
        jhid: (ids += 1),
        jhstatus: 1,
        jh24jam: jhjamawal === jhjamakhir ? 1 : 0,
      },
      ...{ jhhari: Number(jhhari), jhjamawal: String(jhjamawal), jhjamakhir: String(jhjamakhir) },
    })),
  ),
);

/** The rows of the caller's outlet; those seeded belong to its first service. */
function rowsOf(world: World, user: User): Row[] {
  // Seeded rows start with service 0 because the books are not at hand when they are made. The
  // first call that finds a service fills it in for good; with no service they stay at 0 and are
  // tried again next time.
  const first = services(booksOf(world, user))[0]?.obatid ?? 0;
  // The array is new but the rows in it are the stored ones, so a handler that sets a field on
  // them changes the world.
  const own = careRows(world).filter(({ a }) => a === user.tenant.affid);
  for (const row of own) row.posgrobatid ||= first;
  return own;
}

const remove = (world: World, gone: Row[]) => {
  const all = careRows(world);
  // The array itself has to be emptied and refilled, since careRows hands out this same one each
  // time. The filter is worked out before splice clears anything, and rows are matched by
  // identity, not by jhid.
  all.splice(0, all.length, ...all.filter((row) => !gone.includes(row)));
};

const reply = (found: boolean) => ({ status: found ? 1 : 0, message: found ? 'Berhasil' : 'Jadwal tidak ditemukan' });
/**
 * Callers send the status they see now, not the one they want: 1 gives 0, anything else gives 1.
 */
const turned = (jhstatus: number) => (jhstatus === 1 ? 0 : 1);
/**
 * Drops the keys that the caller already knows and adds flag 0. In simpanJadwal a known row with a
 * falsy flag is deleted, so a row to be kept must come back with its flag set.
 */
const slotOf = ({ a: _, pgdokid: __, posgrobatid: ___, ...slot }: Row) => ({ ...slot, flag: 0 });
const has = (text: string, cari?: string) => text.toLowerCase().includes((cari ?? '').toLowerCase());

/** A doctor's registration number. */
export const nostrOf = ({ dokid }: { dokid: number }) => `33.2.1.401.4.21.11440${dokid}`;

export const schedules = {
  Query: {
    loadDokter: ({ a, cari, limit, offset = 0 }, { world, user }) => {
      const books = booksOf(world, user, a);
      const rows = rowsOf(world, user);
      // The outlet itself leads the list as doctor 0, without a registration number, so that it
      // can have hours of its own.
      const doctors = [{ dokid: 0, doknama: user.tenant.name, dokspesialis: '' }, ...books.doctors.values()].map((doctor) => ({
        ...doctor,
        pgdokid: Number(a) * 10 + doctor.dokid,
        doknostr: doctor.dokid ? nostrOf(doctor) : '',
        dokfoto: '',
        jumlahJadwal: rows.filter(({ pgdokid }) => pgdokid === Number(a) * 10 + doctor.dokid).length,
      }));
      const found = doctors.filter(({ doknama, dokspesialis, doknostr }) => has(`${doknama} ${dokspesialis} ${doknostr}`, cari));
      return { status: 1, data: found.slice(offset, offset + limit) };
    },
    loadJadwal: ({ pgdokid, cari, hariAktif }, { world, user }) => {
      // No days, or an empty list of them, means every day.
      const rows = rowsOf(world, user).filter((row) => row.pgdokid === pgdokid && (!hariAktif?.length || hariAktif.includes(row.jhhari)));
      // Starts from the services, not the rows, so a service without hours is still listed, with
      // an empty jadwal.
      const data = services(booksOf(world, user))
        .filter(({ obatnama }) => has(obatnama, cari))
        .map(({ obatid, obatnama }) => ({
          posgrobatid: obatid,
          obatnama,
          jadwal: rows.filter(({ posgrobatid }) => posgrobatid === obatid).map(slotOf),
        }));
      return { status: 1, data };
    },
    loadLayanan: ({ appid, cari, offset = 0 }, { world, user }) => {
      const found = services(booksOf(world, user, appid)).filter(({ obatnama }) => has(obatnama, cari));
      const data = found.map(({ obatid, obatnama, sold }) => ({
        posgrobatid: obatid,
        obatnama,
        obatpasrohrg: sold.hrgjual[0],
        obatperjam: obatid % 2,
      }));
      return { status: 1, data: data.slice(offset, offset + 15) };
    },
    loadJadwalPerLayanan: ({ pgdokid, posgrobatid }, { world, user }) => {
      const rows = rowsOf(world, user).filter((row) => row.pgdokid === pgdokid && row.posgrobatid === posgrobatid);
      return { status: 1, data: rows.map(slotOf) };
    },
  },
  Mutation: {
    toggleJadwal: ({ jhid, jhstatus }, { world, user }) => {
      const row = rowsOf(world, user).find((one) => one.jhid === jhid);
      if (row) row.jhstatus = turned(jhstatus);
      return reply(row !== undefined);
    },
    toggleLayanan: ({ pgdokid, posgrobatid, jhstatus }, { world, user }) => {
      const rows = rowsOf(world, user).filter((row) => row.pgdokid === pgdokid && row.posgrobatid === posgrobatid);
      // All rows get the same status, worked out from the one sent; they are not flipped one by
      // one.
      for (const row of rows) row.jhstatus = turned(jhstatus);
      return reply(rows.length > 0);
    },
    hapusJadwal: ({ jhid }, { world, user }) => {
      const rows = rowsOf(world, user).filter((row) => row.jhid === jhid);
      remove(world, rows);
      return reply(rows.length > 0);
    },
    hapusLayanan: ({ pgdokid, posgrobatid }, { world, user }) => {
      const rows = rowsOf(world, user).filter((row) => row.pgdokid === pgdokid && row.posgrobatid === posgrobatid);
      remove(world, rows);
      return reply(rows.length > 0);
    },
    simpanJadwal: ({ pgdokid, posgrobatid, jadwal }, { world, user }) => {
      const rows = rowsOf(world, user);
      for (const { flag, jhid, ...slot } of jadwal) {
        const known = rows.find((row) => row.jhid === jhid);
        if (!known && jhid !== -1) throw new BadRequest(`no schedule row ${jhid}`);
        // A known row is deleted without a flag and overwritten with one; jhid -1 adds a row with
        // a flag and does nothing without. In a new row the status sent wins over the default 1,
        // while number, outlet, doctor and service are set last and cannot be overridden by the
        // slot.
        if (!flag && known) remove(world, [known]);
        else if (flag && known) Object.assign(known, slot);
        else if (flag) careRows(world).push({ jhstatus: 1, ...slot, jhid: (ids += 1), a: user.tenant.affid, pgdokid, posgrobatid });
      }
      return reply(true);
    },
  },
} satisfies Feature;
