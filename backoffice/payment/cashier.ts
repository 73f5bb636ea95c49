import dayjs from 'dayjs';

import { BadRequest, type GraphCall } from '@backoffice/server/contract';
import type { World } from '@backoffice/server/world';
import { ownTenant, users } from '@backoffice/world/people';

import { sales, takings } from './sales';
import { nothingSold, openShifts, shiftMovements, shifts } from './shifts';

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

const now = () => dayjs().format('YYYY-MM-DD HH:mm:ss');
const sum = <T>(rows: T[], amount: (row: T) => number) => rows.reduce((total, row) => total + amount(row), 0);

/** Refuses a request in somebody else's name. */
function cashier({ a, reg, id }: Asked & { id: number }, { user }: GraphCall): [affid: string, uid: number] {
  if (id !== Number(user.id)) throw new BadRequest(`id must be ${user.id}`);
  return [ownTenant(user, { affid: a, reg }).affid, id];
}

export function shiftOf(input: Asked & { id: number }, call: GraphCall) {
  const data = openShifts(call.world, ...cashier(input, call));
  return { status: data.length ? 1 : 0, data };
}

export function colleagues(input: Asked & { id: number }, call: GraphCall) {
  const [affid] = cashier(input, call);
  return users(call.world)
    .filter((user) => user.tenant.affid === affid && user.active && user !== call.user)
    .map((user) => ({ user_id: Number(user.id), username: user.username }));
}

export function openShift(input: Opening, call: GraphCall) {
  const [affid, uid] = cashier(input, call);
  const { jadsid, shfawal, namalengkap } = input.data;
  const { username } = call.user;
  if (input.username !== username || namalengkap !== username) throw new BadRequest(`username and namalengkap must be "${username}"`);
  if (!schedules.some(({ jadsnama }) => jadsnama === jadsid)) return { status: 0, message: 'Jadwal shift tidak ditemukan.', kode: 'BS01' };
  if (openShifts(call.world, affid, uid).length)
    return { status: 0, message: 'Anda masih memiliki shift yang belum ditutup.', kode: 'BS02' };
  const all = shifts(call.world);
  const shfid = Math.max(...all.map((shift) => shift.shfid)) + 1;
  all.push({ ...nothingSold, affid, shfid, uid, shfkode: `SHF-${String(shfid).padStart(3, '0')}`, shfbuka: now(), shfawal });
  return { status: 1, message: 'Shift berhasil dibuka.', kode: '' };
}

/** What came in and went out during a shift. QRIS money never reaches the drawer. */
function totalsOf(world: World, shfid: number) {
  const { payments, returns } = shiftMovements(world);
  return {
    penjualan: sum(
      sales(world).filter(({ header }) => header.shfid === shfid && header.pjjenis !== 'qris'),
      takings,
    ),
    piutang: sum(
      payments.filter((payment) => payment.shfid === shfid),
      ({ piudobayar }) => piudobayar,
    ),
    retur: sum(
      returns.filter((one) => one.shfid === shfid),
      ({ retdpjototal }) => retdpjototal,
    ),
  };
}

function ownShift({ a, reg }: Asked, shfid: number, { world, user }: GraphCall) {
  const { affid } = ownTenant(user, { affid: a, reg });
  const shift = shifts(world).find((one) => one.affid === affid && one.shfid === shfid && one.uid === Number(user.id));
  if (!shift) throw new BadRequest(`user ${user.id} has no shift ${shfid}`);
  return shift;
}

export const shiftTotals = (input: Asked & { shfid: number }, call: GraphCall) =>
  totalsOf(call.world, ownShift(input, input.shfid, call).shfid);

/** First the counted money, then who takes over. Either can come again: the answer to the first try may have been lost. */
export function closeShift(input: Closing, call: GraphCall) {
  const { shfid, saldokasir, shfnote, shfuid, shfuser, hslpenjualan, rtrpenjualan, pmbpiutang, updateuseronly } = input.data;
  const shift = ownShift(input, shfid, call);
  const { penjualan, piutang, retur } = totalsOf(call.world, shfid);
  if (hslpenjualan !== penjualan || pmbpiutang !== piutang || rtrpenjualan !== retur)
    throw new BadRequest(`the totals of shift ${shfid} are others`);
  if (shfuid && shfuser) throw new BadRequest('either a user takes over or somebody else');
  if (updateuseronly) {
    if (!shift.shftutup) throw new BadRequest(`shift ${shfid} is still open`);
    if (!shfuid && !shfuser) throw new BadRequest('nobody takes over');
  } else {
    Object.assign(shift, { shftutup: now(), shfpenjualan: penjualan, shfpembayaranpiutang: piutang, shfreturpenjualan: retur });
  }
  Object.assign(shift, { shfakhir: saldokasir, shfnote: shfnote ?? '', shfuid: shfuid ?? null, shfuser: shfuser ?? null });
  return { status: 1, message: 'Shift berhasil ditutup.', kode: '' };
}
