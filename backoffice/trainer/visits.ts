import { realtime } from '@backoffice/cloud/realtime';
import { BadRequest, type Call } from '@backoffice/server/contract';
import type { Office } from '@backoffice/server/office';
import { part, type World } from '@backoffice/server/world';
import type { Account } from '@backoffice/world/books';
import { cash, plus, withKey } from '@backoffice/world/facts';
import { booksOf } from '@backoffice/world/outlets';
import { type User, users } from '@backoffice/world/people';
import { nextNo, post } from '@backoffice/world/writer';

import { keyOf, trainerOf } from './trainers';

/** A trainer's visit to an outlet, under the names that the app reads. */
export type Visit = {
  ordid: number;
  ordno: string;
  uid_asal: number;
  uid_tujuan: number;
  /** 0 waits for the trainer, 5 for the payment; 1 will take place, 6 has, 3 is closed; 2 and 4 never will; 7 and 8 somebody wants to cancel. */
  ordstatus: number;
  ordtanggal: string;
  ordtanggal_terima: string;
  ordtanggal_selesai: string;
  /** Hours. */
  ordjarak: number;
  ordjenis: number;
  ordharga: number;
  orddiskon: number;
  ordjasa: number;
  ordketerangan: string;
  ordalasan: string;
  ordalamat_asal: string;
  ordlat_asal: number;
  ordlong_asal: number;
  ordtransport: number;
  ordmetodebayar: string;
  ordqrstring: string;
  ordidextend: number;
  total_biaya_extend: number;
  /** What the wallet and the coins are to pay. */
  orddompi: number;
  ordtikro: number;
  steps: { tanggal: string; status: number }[];
};

export const totalOf = ({ ordharga, orddiskon, ordjarak, ordtransport }: Visit): number => (ordharga - orddiskon) * ordjarak + ordtransport;

export const visits = part<Visit[]>((world) => {
  const visit = (ordid: number, day: string, uid_tujuan: number, ordstatus: number, ordjarak: number): Visit => ({
    ordid,
    ordno: `KLV${day.replaceAll('-', '').slice(2)}${String(ordid).padStart(4, '0')}`,
    uid_asal: 1,
    uid_tujuan,
    ordstatus,
    ordtanggal: `${day} 06:15:00`,
    ordtanggal_terima: `${day} 07:00`,
    ordtanggal_selesai: `${day} ${String(7 + ordjarak).padStart(2, '0')}:00`,
    ordjarak,
    ordjenis: 2,
    ordharga: 150_000,
    orddiskon: 10_000,
    ordjasa: 5_000,
    ordketerangan: 'Pelatihan kasir baru',
    ordalasan: ordstatus === 2 ? 'Jadwal penuh' : '',
    ordalamat_asal: 'Jl. Malioboro 12, Yogyakarta',
    ordlat_asal: -7.7956,
    ordlong_asal: 110.3654,
    ordtransport: 15_000,
    ordmetodebayar: ordstatus === 3 ? 'Saldo Dompi' : '',
    ordqrstring: '',
    ordidextend: 0,
    total_biaya_extend: 0,
    orddompi: 0,
    ordtikro: 0,
    steps: [0, ...(ordstatus === 3 ? [5, 1, 6, 3] : [ordstatus])].map((status, at) => ({
      tanggal: `${day} ${String(6 + at).padStart(2, '0')}:20:00`,
      status,
    })),
  });
  return [visit(1, plus(world.today, -40), 502, 3, 2), visit(2, plus(world.today, -12), 503, 2, 4), visit(3, world.today, 502, 3, 2)];
});

export function visitOf(world: World, ordno: string): Visit {
  const visit = visits(world).find((one) => one.ordno === ordno);
  if (!visit) throw new BadRequest(`no visit ${ordno}`);
  return visit;
}

/** Where the outlet's app and the trainer's see at once how a visit stands. */
export function recordsOf({ uid_asal, uid_tujuan, ordno }: Pick<Visit, 'uid_asal' | 'uid_tujuan' | 'ordno'>) {
  const trainer = keyOf(trainerOf(uid_tujuan)!);
  return { trainer: `order/${trainer}/${uid_asal}_${ordno}`, outlet: `order/${uid_asal}/${trainer}_${ordno}` };
}

export function setStatus({ world }: Pick<Call, 'world'>, visit: Visit, status: number): void {
  visit.ordstatus = status;
  visit.steps.push({ tanggal: world.now, status });
  if (status === 4) giveBack(world, visit);
}

/** The trainer's app shows him as free once a visit is over. */
export const setFree = (office: Office, { uid_tujuan }: Visit) =>
  realtime(office, 'pela').update(`driver/${keyOf(trainerOf(uid_tujuan)!)}`, { status: 'online' });

/** The trainer's app, or the payment service, changes a visit: the records tell the outlet. */
export function changeFromOutside(office: Office, visit: Visit, status: number): void {
  setStatus(office, visit, status);
  const records = recordsOf(visit);
  for (const path of [records.trainer, records.outlet]) realtime(office, 'pela').update(path, { ordstatus: String(status) });
  if ([2, 3, 4].includes(status)) setFree(office, visit);
}

const owner = (world: World, { uid_asal }: Visit): User => users(world).find(({ id }) => id === String(uid_asal))!;

const keyFor = ({ ordno }: Visit) => `trainer-${ordno}`;

/** What was paid for a visit that is cancelled goes back where it came from. */
function giveBack(world: World, visit: Visit): void {
  const books = booksOf(world, owner(world, visit));
  const bill = withKey(books, keyFor(visit));
  if (!bill) return;
  const paper = { kind: 'income', state: 'booked', account: 'Pengembalian Biaya Trainer', total: bill.total } as const;
  post(
    books,
    { ...paper, no: nextNo(books, 'TR', world.now), at: world.now, uid: visit.uid_asal, lines: [] },
    books.payments.filter((one) => one.paper === bill.id).map(({ akid, amount, method }) => ({ akid, amount: -amount, method })),
  );
}

/** Books what a visit costs; the rest beyond wallet and coins comes from the bank. No when a balance doesn't hold it. */
export function payFor(world: World, visit: Visit, { dompi = 0, tikro = 0 }: { dompi?: number; tikro?: number }): boolean {
  const books = booksOf(world, owner(world, visit));
  const akidOf = (group: Account['group']) => [...books.accounts.values()].find((one) => one.group === group)!.akid;
  const money = cash(books);
  const total = totalOf(visit);
  const parts = [
    { akid: akidOf('dompi'), amount: dompi },
    { akid: akidOf('tikro'), amount: tikro },
  ].filter(({ amount }) => amount > 0);
  if (parts.some(({ akid, amount }) => amount > money.get(akid)!)) return false;
  const rest = total - dompi - tikro;
  if (rest > 0) parts.push({ akid: akidOf('bank'), amount: rest });
  const paper = { kind: 'expense', state: 'booked', account: 'Biaya Trainer', key: keyFor(visit) } as const;
  post(
    books,
    { ...paper, no: nextNo(books, 'TR', world.now), at: world.now, uid: visit.uid_asal, lines: [], total },
    parts.map((one) => ({ ...one, method: 'transfer' })),
  );
  return true;
}
