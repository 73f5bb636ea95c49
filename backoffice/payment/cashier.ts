import { BadRequest, type GraphCall } from '@backoffice/server/contract';
import type { Books, Shift } from '@backoffice/world/books';
import { drawer } from '@backoffice/world/facts';
import { booksOf } from '@backoffice/world/outlets';
import { ownTenant, users } from '@backoffice/world/people';
import { openShift, startShift } from '@backoffice/world/shifts';

type Asked = { a: string; reg: string };
type Opening = Asked & { id: number; username: string; data: { jadsid: string; shfawal: number; namalengkap: string } };
type Closing = Asked & {
  data: {
    shfid: number;
    saldokasir: number;
    shfnote?: string;
    shfuid?: number;
    shfuser?: string;
    hslpenjualan: number;
    rtrpenjualan: number;
    pmbpiutang: number;
    updateuseronly: number;
  };
};

export const schedules = ['Pagi', 'Siang', 'Malam'].map((jadsnama, at) => ({ jadsid: at + 1, jadsnama }));

/** Refuses a request in somebody else's name. */
function cashier({ a, reg, id }: Asked & { id: number }, { world, user }: GraphCall): Books {
  if (id !== Number(user.id)) throw new BadRequest(`id must be ${user.id}`);
  return ownTenant(user, { affid: a, reg }) && booksOf(world, user);
}

/** A shift with what came in and went out. */
export function shiftRow(books: Books, shift: Readonly<Shift>) {
  const { penjualan, piutang, retur, klinik, masuk, keluar } = drawer(books, shift.shfid);
  return {
    ...shift,
    shfpenjualan: penjualan,
    shfpembayaranpiutang: piutang,
    shfreturpenjualan: retur,
    shfpembayaranklinik: klinik.penjualan,
    shfpiutangklinik: klinik.piutang,
    shfreturklinik: klinik.retur,
    shfjurnalmasuk: masuk,
    shfjurnalkeluar: keluar,
  };
}

export function shiftOf(input: Asked & { id: number }, call: GraphCall) {
  const books = cashier(input, call);
  const shift = openShift(books, input.id);
  return { status: shift ? 1 : 0, data: shift ? [shiftRow(books, shift)] : [] };
}

export function colleagues(input: Asked & { id: number }, call: GraphCall) {
  cashier(input, call);
  return users(call.world)
    .filter((user) => user.tenant === call.user.tenant && user.active && user !== call.user)
    .map((user) => ({ user_id: Number(user.id), username: user.username }));
}

export function beginShift(input: Opening, call: GraphCall) {
  const books = cashier(input, call);
  const { jadsid, shfawal, namalengkap } = input.data;
  const { username } = call.user;
  if (input.username !== username || namalengkap !== username) throw new BadRequest(`username and namalengkap must be "${username}"`);
  if (!schedules.some(({ jadsnama }) => jadsnama === jadsid)) return { status: 0, message: 'Jadwal shift tidak ditemukan.', kode: 'BS01' };
  if (openShift(books, input.id)) return { status: 0, message: 'Anda masih memiliki shift yang belum ditutup.', kode: 'BS02' };
  startShift(books, input.id, call.world.now, shfawal);
  return { status: 1, message: 'Shift berhasil dibuka.', kode: '' };
}

function ownShift({ a, reg }: Asked, shfid: number, { world, user }: GraphCall): [Books, Readonly<Shift>] {
  const books = ownTenant(user, { affid: a, reg }) && booksOf(world, user);
  const shift = books.shifts.get(shfid);
  if (shift?.uid !== Number(user.id)) throw new BadRequest(`user ${user.id} has no shift ${shfid}`);
  return [books, shift];
}

export const shiftTotals = (input: Asked & { shfid: number }, call: GraphCall) =>
  drawer(ownShift(input, input.shfid, call)[0], input.shfid);

/** First the counted money, then who takes over. Either can come again: the answer to the first try may have been lost. */
export function closeShift(input: Closing, call: GraphCall) {
  const { shfid, saldokasir, shfnote, shfuid, shfuser, hslpenjualan, rtrpenjualan, pmbpiutang, updateuseronly } = input.data;
  const [books, shift] = ownShift(input, shfid, call);
  const { penjualan, piutang, retur } = drawer(books, shfid);
  if (hslpenjualan !== penjualan || pmbpiutang !== piutang || rtrpenjualan !== retur)
    throw new BadRequest(`the totals of shift ${shfid} are others`);
  if (shfuid && shfuser) throw new BadRequest('either a user takes over or somebody else');
  if (updateuseronly && !shift.shftutup) throw new BadRequest(`shift ${shfid} is still open`);
  if (updateuseronly && !shfuid && !shfuser) throw new BadRequest('nobody takes over');
  books.shifts.set(shfid, {
    ...shift,
    shftutup: shift.shftutup ?? call.world.now,
    shfakhir: saldokasir,
    shfnote: shfnote ?? '',
    shfuid: shfuid ?? null,
    shfuser: shfuser ?? null,
  });
  return { status: 1, message: 'Shift berhasil ditutup.', kode: '' };
}
