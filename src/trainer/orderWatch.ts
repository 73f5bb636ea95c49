import type { ApolloClient } from '@apollo/client';

import { navigation } from '#/core/navigation/container';
import { answerOf } from '#/core/server/graphAnswer';
import { wait } from '#/core/server/inTime';
import { onSessionChanged, sessionCount } from '#/core/session/session';
import { snackError, snackSuccess } from '#/core/ui/toast';

import { catchUp } from './changes';
import { askOrder, findOrder } from './detail/order';
import { mOrderDitolak } from './documents';
import { forgetOrder, isKept, keepOrder, type KeptOrder } from './kept';
import {
  followClock,
  followOutletRecord,
  followTrainerRecord,
  followWindow,
  type OrderKey,
  outletStatus,
  sampleClock,
  setRejected,
} from './records';
import { orderState } from './status';
import { type Sample, timeBy } from './useServerClock';

export type Outcome = { ordno: string; /** Unanswered, refused or unpaid. */ ordstatus: number };

const listeners = new Set<(outcome: Outcome) => boolean>();
/** By number, orders that stand, of which the user was only told in passing: the next message may have covered that one. */
const unseen = new Map<string, Outcome>();
onSessionChanged(() => unseen.clear());

/** Hears of each order that the trainer, or the end of his time, has decided, and first of those unseen. True: the user has been led on. */
export function onOutcome(fn: (outcome: Outcome) => boolean): () => void {
  listeners.add(fn);
  for (const outcome of unseen.values()) if (fn(outcome)) unseen.delete(outcome.ordno);
  return () => void listeners.delete(fn);
}

/** Whoever is doing something else is told, and shown the way. */
function tell(outcome: Outcome): void {
  const { ordno, ordstatus } = outcome;
  unseen.delete(ordno);
  if ([...listeners].some((fn) => fn(outcome))) return;
  if (ordstatus !== orderState.refused) unseen.set(ordno, outcome);
  const way = {
    text: 'Lihat',
    go: () => navigation.navigate('Home', { screen: 'menuLapOrderDetailTrainer', params: { ordno, ordstatus } }),
  };
  const told = { lasting: true, way };
  if (ordstatus === orderState.unanswered) snackSuccess(`Order ${ordno} menunggu jawaban trainer.`, told);
  else if (ordstatus === orderState.unpaid) snackSuccess(`Trainer menerima order ${ordno}. Silakan lakukan pembayaran.`, told);
  else snackError(`Order trainer ${ordno} ditolak.`, told);
}

/** Between two tries to take an unanswered order back. */
const pause = 5_000;

/**
 * Waits for the trainer's answer, whatever screen is open, until it is there or the session ends. When his time has passed
 * the order is taken back and he is free again.
 */
export function watchOrder(client: ApolloClient, key: OrderKey): void {
  let started = 0;
  let waits = false;
  let allowed = 60_000;
  let clock: Sample | undefined;
  let next = 0;

  const tick = () => {
    const late = started && clock && timeBy(clock) >= started + allowed;
    if (!late || !waits || performance.now() < next) return;
    next = Infinity;
    takeBack(client, key)
      .catch((error: Error) => console.log('unanswered trainer order:', error.message))
      .finally(() => (next = performance.now() + pause));
  };
  const timer = setInterval(tick, 1000);
  const ends = [
    () => clearInterval(timer),
    followTrainerRecord(key, (record) => {
      started = Number(record?.countDown_start ?? 0);
      waits = Number(record?.ordstatus ?? NaN) === orderState.unanswered;
    }),
    followWindow((milliseconds) => (allowed = milliseconds)),
    followClock((time) => {
      if (time !== clock?.time) clock = { time, at: performance.now() };
    }),
    followOutletRecord(key, (record) => {
      const ordstatus = Number(record?.ordstatus);
      if (ordstatus !== orderState.refused && ordstatus !== orderState.unpaid) return;
      end();
      // who has accepted waits for the payment: each start tells of it
      if (ordstatus === orderState.refused) void forgetOrder(key);
      tell({ ordno: key.ordno, ordstatus });
    }),
  ];
  const end = () => ends.splice(0).forEach((one) => one());
  ends.push(onSessionChanged(end));
  void keepOrder(key);
  sampleClock();
}

const unclear = new Set<KeptOrder>();
/** Nobody can tell yet what has become of an order that waited when the app was closed. */
export const isUnclear = (): boolean => unclear.size > 0;

/** Takes care of an order that waited when the app was closed. */
export async function takeUp(client: ApolloClient, key: KeptOrder): Promise<void> {
  // a changed one keeps no trainer from being booked
  if (!key.changed) unclear.add(key);
  await untilSettled(client, key);
  unclear.delete(key);
}

/** Asks until it is known what has become of the order, or the session ends. */
async function untilSettled(client: ApolloClient, key: KeptOrder): Promise<void> {
  const session = sessionCount();
  while (session === sessionCount()) {
    try {
      return await settle(client, key, session);
    } catch (error) {
      console.log('kept trainer order:', (error as Error).message);
      await wait(pause);
    }
  }
}

async function settle(client: ApolloClient, { changed, ...key }: KeptOrder, session: number): Promise<void> {
  if (changed) {
    const { done, next } = await catchUp(client, key, changed);
    if (session !== sessionCount()) return;
    // the phone's clock may have been set back since
    if (!done && Math.abs(Date.now() - changed.at) < 60_000) throw new Error('the back office may still be at it');
    const kept = { ...key, changed };
    // whoever keeps the further hours already also watches them
    if (!next || (await isKept(next))) return forgetOrder(kept);
    await keepOrder(next);
    await forgetOrder(kept);
    return settle(client, next, session);
  }
  const { ordno } = key;
  const order = await findOrder(client, ordno);
  if (order.kind !== 'done') throw new Error('the back office does not tell');
  // it never came if another one has its number
  const ordstatus = String(order.data?.uid_tujuan) === key.trainerUid ? order.data?.ordstatus : undefined;
  const recorded = await outletStatus(key);
  if (session !== sessionCount()) return;
  const waits = recorded === orderState.unanswered;
  if (ordstatus === orderState.unanswered && waits) {
    tell({ ordno, ordstatus });
    return watchOrder(client, key);
  }
  // its records were never written, or only one of them
  if (ordstatus === orderState.unanswered && !(await takeBack(client, key))) throw new Error('the trainer has just accepted');
  const isOver = ordstatus === undefined || ordstatus === orderState.refused;
  // the app closed before they followed: nobody could book this trainer any more
  if (isOver && waits) await setRejected(key);
  if (ordstatus !== orderState.unpaid) await forgetOrder(key);
  // without records it was replaced by another one
  if (ordstatus === orderState.unanswered || (isOver && (waits || recorded === orderState.refused)))
    tell({ ordno, ordstatus: orderState.refused });
  if (ordstatus === orderState.unpaid) tell({ ordno, ordstatus });
}

/** The back office first, then the records. No when the trainer has accepted. */
async function takeBack(client: ApolloClient, key: OrderKey): Promise<boolean> {
  const { ordno } = key;
  const isOpen = async () => [orderState.unanswered, orderState.refused, null].includes(await outletStatus(key));
  if (!(await isOpen())) return false;
  const answer = await answerOf(client.mutate({ mutation: mOrderDitolak, variables: { ordno } }), 'updateOrderDitolak');
  if (answer.kind !== 'done') {
    // an earlier try may have done it, whose answer got lost
    const order = await askOrder(client, ordno);
    if (order.kind !== 'done' || order.data.data?.ordstatus !== orderState.refused)
      throw new Error('the back office has not taken it back');
  }
  if (!(await isOpen())) return false;
  await setRejected(key);
  return true;
}
