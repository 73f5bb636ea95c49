import type { ApolloClient } from '@apollo/client';

import { advice } from '#/core/format/text';
import { readSession } from '#/core/session/session';
import { snackWarning } from '#/core/ui/toast';

import { findOrder, keyOf, type Order, ownOrders } from './detail/order';
import type { Change } from './kept';
import { notifyTrainer, orderNotice, sender } from './notify';
import { createPair, type OrderKey, outletStatus, setStatus, trainerData } from './records';
import { orderState } from './status';

export const lost = `Gagal mengambil data! ${advice}`;

/** The records hear what the outlet has brought the order to. Fails while they may only hear it later, or never if the app closes. */
function record(key: OrderKey, ordstatus: number): Promise<void> {
  // an answer to the trainer's request is kept as a number
  return setStatus(key, [orderState.booked, orderState.cancelled].includes(ordstatus) ? ordstatus : String(ordstatus));
}

/** So does the trainer, in any case. */
export const follow = (order: Order, ordstatus: number): Promise<void> =>
  record(keyOf(order), ordstatus).finally(() => tell(order, ordstatus));

async function tell(order: Order, ordstatus: number): Promise<void> {
  const { ordno, uponsel } = order;
  const tellTrainer = (title: string, text: string) =>
    void notifyTrainer({ to: uponsel ?? '', title, text, data: { navigate: 'TerimaOrder', dataOrder: order } });
  if (ordstatus === orderState.cancelAskedByOutlet)
    tellTrainer('Pengajuan Pembatalan', `${await sender()} mengajukan pembatalan untuk order ${ordno}.`);
  if (ordstatus === orderState.finished)
    tellTrainer('Order Selesai', `Order ${ordno} sudah selesai. Saldo Dompi Anda akan secara otomatis bertambah.`);
}

/** Further hours are an order of their own. */
type Extension = { ordid: number | null; ordno: string | null; ordnama_asal?: string | null; idponsel?: string | null };

let last: Promise<unknown> = Promise.resolve();
/**
 * The trainer hears of the further hours, unless he has; the order before them has ended. Gives what names their own. One after the
 * other: a second pair of records would hide what he has answered meanwhile.
 */
export function handOver(order: Order, made: Extension): Promise<OrderKey> {
  const run = last.then(() => handOverNow(order, made));
  last = run.catch(() => undefined);
  return run;
}

async function handOverNow(order: Order, { ordid, ordno, ordnama_asal, idponsel }: Extension): Promise<OrderKey> {
  const { uid, deviceid } = await readSession('uid', 'deviceid');
  const { ordlat_asal, ordlong_asal } = order;
  const next = { ...keyOf(order), uid, ordno: ordno ?? '' };
  if ((await outletStatus(next)) === null) {
    try {
      const trainer = await trainerData(next).catch(() => null);
      const forTrainer = { ordlat_asal, ordlong_asal, ordlat_tujuan: ordlat_asal, ordlong_tujuan: ordlong_asal };
      const from = { ordnama_asal: ordnama_asal ?? order.ordnama_asal, uponsel_asal: idponsel ?? deviceid };
      await createPair(next, { ...forTrainer, ...from, ordid }, {});
      const text = `Ada Extend order ${ordno} dari ${await sender()}.`;
      const sent = await notifyTrainer({ to: trainer?.uponsel ?? order.uponsel ?? '', title: 'Extend Order', text, ...orderNotice });
      if (sent.kind === 'failed') throw sent.error;
    } catch {
      snackWarning('Terjadi Kesalahan saat extend order (fire)');
    }
  }
  void record(keyOf(order), orderState.finished).catch(() => snackWarning(`MMM008 - ${lost}`));
  return next;
}

/** Further hours that are found later than this were for a visit that is over. */
const hour = 3_600_000;

/**
 * Lets the records and the trainer follow an order that the outlet wanted to change, without an answer. `done`: it has become what it
 * should. Gives what names its further hours, if it has some. Fails when nobody can tell.
 */
export async function catchUp(client: ApolloClient, key: OrderKey, { at, to }: Change): Promise<{ done: boolean; next?: OrderKey }> {
  const recorded = await outletStatus(key);
  // asked after the record: a trainer's request of this very moment isn't answered
  const now = await findOrder(client, key.ordno, [-1]);
  if (now.kind !== 'done') throw new Error('the back office does not tell of the order');
  if (now.data?.ordstatus !== to) return { done: false };
  const order = { ...now.data, ordno: key.ordno };
  if (to !== orderState.finished || !order.ordidextend) {
    // what is read may be what this phone has yet to write
    await (recorded === to ? record(key, to) : follow(order, to));
    return { done: true };
  }
  const list = await ownOrders(client, -1);
  if (list.kind !== 'done') throw new Error('the back office does not tell of the further hours');
  const made = list.data.data?.find((one) => one?.ordid === order.ordidextend);
  if (made?.ordstatus === orderState.unanswered && Date.now() - at < hour) return { done: true, next: await handOver(order, made) };
  // answered, taken back, or long past
  await record(key, orderState.finished);
  return { done: true, next: made?.ordno ? { ...key, ordno: made.ordno } : undefined };
}
