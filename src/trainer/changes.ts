import type { ApolloClient } from '@apollo/client';

import { advice } from '#/core/format/text';
import { readSession } from '#/core/session/session';
import { snackWarning } from '#/core/ui/toast';

import { findOrder, keyOf, type Order, ownOrders } from './detail/order';
import { notifyTrainer, orderNotice, sender } from './notify';
import { createPair, type OrderKey, outletStatus, setStatus, trainerData } from './records';

const lost = `MMM008 - Gagal mengambil data! ${advice}`;
/** The back office has changed the order: a record that can't be written now is written later. */
const record = (key: OrderKey, status: number | string) => setStatus(key, status).catch(() => snackWarning(lost));

/** The records and the trainer hear what the outlet has brought the order to. */
export async function follow(order: Order, ordstatus: number): Promise<void> {
  const { ordno, uponsel } = order;
  const tellTrainer = (title: string, text: string) =>
    void notifyTrainer({ to: uponsel ?? '', title, text, data: { navigate: 'TerimaOrder', dataOrder: order } });
  // an answer to the trainer's request is kept as a number
  await record(keyOf(order), [1, 4].includes(ordstatus) ? ordstatus : String(ordstatus));
  if (ordstatus === 8) tellTrainer('Pengajuan Pembatalan', `${await sender()} mengajukan pembatalan untuk order ${ordno}.`);
  if (ordstatus === 3) tellTrainer('Order Selesai', `Order ${ordno} sudah selesai. Saldo Dompi Anda akan secara otomatis bertambah.`);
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
  void record(keyOf(order), '3');
  return next;
}

/**
 * Lets the records and the trainer follow an order that the outlet may have brought `to` a status, without an answer. Gives what names
 * its further hours, if it has some. Fails when nobody can tell.
 */
export async function catchUp(client: ApolloClient, key: OrderKey, to: number): Promise<OrderKey | undefined> {
  const recorded = Number(await outletStatus(key));
  // asked after the record: a trainer's request of this very moment isn't answered
  const now = await findOrder(client, key.ordno, [-1]);
  if (now.kind !== 'done') throw new Error('the back office does not tell of the order');
  if (!now.data) return undefined;
  const order = { ...now.data, ordno: key.ordno };
  const { ordstatus, ordidextend } = order;
  if (ordstatus !== 3 || !ordidextend) {
    if (ordstatus === to && recorded !== to) await follow(order, to);
    return undefined;
  }
  const list = await ownOrders(client, -1);
  if (list.kind !== 'done') throw new Error('the back office does not tell of the further hours');
  const made = list.data.data?.find((one) => one?.ordid === ordidextend);
  if (made?.ordstatus === 0) return handOver(order, made);
  // answered, taken back, or long past
  await record(key, '3');
  return made?.ordno ? { ...key, ordno: made.ordno } : undefined;
}
