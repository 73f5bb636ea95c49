import type { ApolloClient } from '@apollo/client';

import { navigation } from '#/core/navigation/container';
import { answerOf } from '#/core/server/graphAnswer';
import { onSessionChanged, sessionCount } from '#/core/session/session';
import { snackError, snackSuccess } from '#/core/ui/toast';

import { askOrder } from './detail/order';
import { mOrderDitolak } from './documents';
import { forgetOrder, keepOrder } from './kept';
import {
  followClock,
  followOutletRecord,
  followTrainerRecord,
  followWindow,
  type OrderKey,
  outletStatus,
  sampleClock,
  setPresence,
  setStatus,
} from './records';
import { type Sample, timeBy } from './useServerClock';

export type Outcome = { ordno: string; ordstatus: '2' | '5' };

const listeners = new Set<(outcome: Outcome) => boolean>();
/** Hears of each order that the trainer, or the end of his time, has decided. True: the user has been led on. */
export function onOutcome(fn: (outcome: Outcome) => boolean): () => void {
  listeners.add(fn);
  return () => void listeners.delete(fn);
}

/** Whoever is doing something else is told, and shown the way. */
function tell(outcome: Outcome): void {
  if ([...listeners].some((fn) => fn(outcome))) return;
  const { ordno, ordstatus } = outcome;
  const way = {
    text: 'Lihat',
    go: () => navigation.navigate('Home', { screen: 'menuLapOrderDetailTrainer', params: { ordno, ordstatus } }),
  };
  if (ordstatus === '5') snackSuccess(`Trainer menerima order ${ordno}. Silakan lakukan pembayaran.`, { lasting: true, way });
  else snackError(`Order trainer ${ordno} ditolak.`, { lasting: true, way });
}

/** Between two tries to take an unanswered order back. */
const pause = 5_000;

/**
 * Waits for the trainer's answer, whatever screen is open, until it is there or the session ends. When his time has passed
 * the order is taken back and he is free again.
 */
export function watchOrder(client: ApolloClient, key: OrderKey): void {
  let started = 0;
  let status = '';
  let allowed = 60_000;
  let clock: Sample | undefined;
  let next = 0;

  const tick = () => {
    const late = started && clock && timeBy(clock) >= started + allowed;
    if (!late || status !== '0' || performance.now() < next) return;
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
      status = String(record?.ordstatus ?? '');
    }),
    followWindow((milliseconds) => (allowed = milliseconds)),
    followClock((time) => {
      if (time !== clock?.time) clock = { time, at: performance.now() };
    }),
    followOutletRecord(key, (record) => {
      const ordstatus = String(record?.ordstatus);
      if (ordstatus !== '2' && ordstatus !== '5') return;
      end();
      void forgetOrder(key);
      tell({ ordno: key.ordno, ordstatus });
    }),
  ];
  const end = () => ends.splice(0).forEach((one) => one());
  ends.push(onSessionChanged(end));
  void keepOrder(key);
  sampleClock();
}

/** Takes care of an order that waited when the app was closed. Asks until it is known what has become of it, or the session ends. */
export async function takeUp(client: ApolloClient, key: OrderKey): Promise<void> {
  const session = sessionCount();
  while (session === sessionCount()) {
    try {
      return await settle(client, key, session);
    } catch (error) {
      console.log('kept trainer order:', (error as Error).message);
      await new Promise<void>((done) => setTimeout(done, 6 * pause));
    }
  }
}

async function settle(client: ApolloClient, key: OrderKey, session: number): Promise<void> {
  const { ordno } = key;
  const order = await askOrder(client, ordno);
  if (order.kind === 'failed' || order.data.status === null) throw new Error('the back office does not tell');
  const ordstatus = order.data.data?.ordstatus;
  const waits = ordstatus === 0 && String(await outletStatus(key)) === '0';
  if (session !== sessionCount()) return;
  if (waits) return watchOrder(client, key);
  if (ordstatus === 0) {
    // the trainer has never heard of it
    const answer = await answerOf(client.mutate({ mutation: mOrderDitolak, variables: { ordno } }), 'updateOrderDitolak');
    if (answer.kind !== 'done') throw new Error('the back office has not taken it back');
  }
  await forgetOrder(key);
  if (ordstatus === 0) tell({ ordno, ordstatus: '2' });
  if (ordstatus === 5) tell({ ordno, ordstatus: '5' });
}

async function takeBack(client: ApolloClient, key: OrderKey): Promise<void> {
  const { ordno } = key;
  const waits = async () => String(await outletStatus(key)) === '0';
  if (!(await waits())) return;
  const answer = await answerOf(client.mutate({ mutation: mOrderDitolak, variables: { ordno } }), 'updateOrderDitolak');
  if (answer.kind !== 'done') {
    // an earlier try may have done it, whose answer got lost
    const order = await askOrder(client, ordno);
    if (order.kind !== 'done' || Number(order.data.data?.ordstatus) !== 2) throw new Error('the back office has not taken it back');
  }
  if (!(await waits())) return;
  await setPresence(key, 'online');
  await setStatus(key, '2');
}
