import type { UnknownAction } from '@reduxjs/toolkit';

import type { Answer } from '#/core/server/answer';

import { changeFaktur, changeIndex, type IncomingOrder, orderOnShow, type OrderQueue, removedFaktur, setDataFaktur } from './orderQueue';

export type OrderInfo = { status?: number | string; data?: { appid?: unknown; [field: string]: unknown } };

/** What incoming orders need of the world. It belongs to one account: the next one has a world of its own. */
type OrderWorld = {
  now: () => number;
  /** Runs `fn` after so many milliseconds. Gives the end of it. */
  later: (fn: () => void, milliseconds: number) => () => void;
  queue: () => OrderQueue;
  dispatch: (action: UnknownAction) => void;
  /** Tells of each order of the tenant that waits, and of each that is gone. Gives the end of it. */
  listen: (added: (order: IncomingOrder) => void, removed: (order: { key: string }) => void) => () => void;
  /** Ends the order's alert on every phone of the tenant. */
  removeNode: (order: IncomingOrder) => Promise<void>;
  /** What the server says of an order, whatever its status. */
  info: (order: IncomingOrder) => Promise<Answer<OrderInfo>>;
  /** Whether this user is shown such an order. */
  concerns: (data: object) => boolean;
  /** Calls the user. Gives the end of it. */
  ring: () => () => void;
  /** An order has gone. It is news for a user who was about to answer it, or doesn't know what came of his own answer. */
  gone: (order: { key: string }, isNews: boolean) => void;
  /** An order that still waits has left the screen. */
  aside: () => void;
};

/** Between two questions about orders that were asked about before. */
const pause = 30_000;
/** No question holds up the next one for longer. */
const patience = 5_000;
/** So long an order that the server didn't let this user answer is left to his colleagues. */
const colleagues = 5 * 60_000;
/** So long one that the user has put aside leaves him alone. */
const respite = 60_000;

/**
 * Keeps the queue of incoming orders, asks the server about them and calls the user while one is on show. A new order is
 * asked about at once. After that the one on show and those whose answer failed take turns, one in each pause: an order
 * may have been answered without anybody telling this phone.
 */
export function watchOrders(world: OrderWorld) {
  /** When the server was last asked about each order, or answered. It outlives the order: a node that can't be removed comes back. */
  const asked = new Map<string, number>();
  /** This user's answers without a reply. */
  const replies = new Map<string, 'awaited' | 'lost'>();
  /** The server didn't take this user's answer to them. If they still wait they are a colleague's. */
  const refused = new Set<string>();
  /** How often the server said that there is nothing to answer. A lost answer counts a fifth: such an order is asked about more often. */
  const inVain = new Map<string, number>();
  /** Ends the wait of those that come back by themselves. */
  const returns = new Map<string, () => void>();
  let shown: string | undefined;
  let free = 0;
  let repeated = 0;
  let ended = false;
  let stopWaiting = () => {};
  let stopRinging: (() => void) | undefined;

  const lastAsked = ({ key }: { key: string }) => asked.get(key) ?? 0;
  const timesInVain = ({ key }: { key: string }) => inVain.get(key) ?? 0;
  const isThere = (order: { key: string }) => world.queue().dataFaktur.some(({ key }) => key === order.key);

  function change(action: UnknownAction): void {
    if (ended) return;
    world.dispatch(action);
    goOn();
  }

  function goOn(): void {
    if (ended) return;
    const onShow = orderOnShow(world.queue());
    if (onShow && onShow.key !== shown && lastAsked(onShow) < world.now() - pause) {
      // it has waited behind another one, and may have been answered meanwhile
      asked.delete(onShow.key);
      return change(changeFaktur({ key: onShow.key, order: undefined }));
    }
    shown = onShow?.key;
    if (onShow) stopRinging ??= world.ring();
    else stopRinging = void stopRinging?.();
    askNext(onShow);
  }

  function askNext(onShow: IncomingOrder | undefined): void {
    stopWaiting();
    const open = world.queue().dataFaktur.filter(({ closed }) => !closed);
    // older ones wait until theirs is the turn
    const turn = onShow ? open.slice(open.indexOf(onShow)) : open;
    const fresh = turn.findLast(({ key }) => !asked.has(key));
    const next =
      fresh ??
      turn
        .filter((order) => !order.order || order === onShow)
        .sort((one, other) => timesInVain(one) - timesInVain(other) || lastAsked(one) - lastAsked(other))[0];
    if (!next) return;
    const due = fresh ? free : Math.max(free, repeated + pause, lastAsked(next) + pause);
    if (due > world.now()) stopWaiting = world.later(goOn, due - world.now());
    else void ask(next);
  }

  async function ask({ key, a }: IncomingOrder): Promise<void> {
    const now = world.now();
    if (asked.has(key)) repeated = now;
    asked.set(key, now);
    free = now + patience;
    goOn();
    const answer = await world.info({ key, a });
    if (answer.kind !== 'failed') asked.set(key, world.now());
    if (free === now + patience) free = 0;
    const order = world.queue().dataFaktur.find((one) => one.key === key);
    // it may be gone by now
    if (order) learn(order, answer.kind === 'failed' ? {} : Object(answer.data));
    goOn();
  }

  function learn(order: IncomingOrder, { status, data }: OrderInfo): void {
    const { key, a } = order;
    const apistatus = Number(status);
    if (apistatus !== 1 && apistatus !== 4) inVain.set(key, timesInVain(order) + (status === undefined ? 0.2 : 1));
    if (apistatus === 2 || apistatus === 3) return done(order);
    if ((apistatus !== 1 && apistatus !== 4) || String(data?.appid) !== a) {
      // what is on show stays: the next answer will tell
      return order.order ? undefined : change(changeIndex(order));
    }
    // the server can be reached: the others needn't wait any longer
    if (!order.order) repeated = 0;
    // what he was refused for want of stock or of a shift is left to his colleagues, unless he is rejecting it by now
    const left = apistatus === 1 && refused.has(key) && world.queue().held !== key;
    const forUser = world.concerns(data!) && !left;
    if (forUser) change(changeFaktur({ key, order: { ...data, apistatus } }));
    else close(order);
  }

  function close({ key }: { key: string }): void {
    change(changeFaktur({ key, closed: true }));
    if (!ended) world.aside();
  }

  /** Once for each order, whoever has answered it. */
  function gone(order: { key: string }): void {
    if (ended || !isThere(order)) return;
    const reply = replies.get(order.key);
    const isNews = reply ? reply === 'lost' : world.queue().held === order.key;
    change(removedFaktur(order));
    world.gone(order, isNews);
  }

  function comeBackAfter(milliseconds: number, key: string): void {
    returns.get(key)?.();
    returns.set(
      key,
      world.later(() => comeBack(key), milliseconds),
    );
  }

  /** Nobody else has answered. */
  function comeBack(key: string): void {
    // an answer under way may end it: nobody is asked for a second one meanwhile
    if (replies.get(key) === 'awaited') return comeBackAfter(patience, key);
    returns.get(key)?.();
    returns.delete(key);
    refused.delete(key);
    asked.delete(key);
    change(changeFaktur({ key, order: undefined, closed: false }));
  }

  /** The order lies over the till: when that takes long, or hasn't ended it, the user may put it aside. */
  async function attempt<T>({ key }: IncomingOrder, send: () => Promise<T>): Promise<T> {
    const mayWait = () => void world.dispatch(changeFaktur({ key, mayWait: true }));
    const stop = world.later(mayWait, patience);
    try {
      return await send();
    } finally {
      stop();
      mayWait();
    }
  }

  /** Nobody has to answer it any more. */
  function done(order: IncomingOrder): void {
    world.removeNode(order).catch((error: Error) => console.log('order node not removed:', error.message));
    // nobody reports a node that was gone before
    gone(order);
  }

  const stopListening = world.listen((order) => change(setDataFaktur(order)), gone);

  return {
    /**
     * Sends the user's answer. A reply to it ends the order, but not status 0 (no shift is open, for example): then, and
     * without a reply, the server is asked how the order stands.
     */
    async answer<T>(order: IncomingOrder, send: () => Promise<Answer<T>>): Promise<Answer<T>> {
      replies.set(order.key, 'awaited');
      const reply = await attempt(order, send);
      const refusal = reply.kind === 'refused' && Number(reply.status) === 0;
      if (refusal) {
        refused.add(order.key);
        comeBackAfter(colleagues, order.key);
      }
      if (refusal || reply.kind === 'failed') asked.delete(order.key);
      else done(order);
      if (reply.kind === 'failed') {
        replies.set(order.key, 'lost');
        // it went while the reply was awaited
        if (!ended && !isThere(order)) world.gone(order, true);
      } else replies.delete(order.key);
      goOn();
      return reply;
    },
    /** The user has read that there is nothing to answer. */
    async acknowledge(order: IncomingOrder): Promise<void> {
      await attempt(order, () => world.removeNode(order));
      gone(order);
    },
    /** The user puts away an order that he may not answer. */
    close,
    /** The user needs the screen below; the order calls him again after a while. */
    putAside(order: IncomingOrder): void {
      close(order);
      comeBackAfter(respite, order.key);
    },
    /** What was refused for want of a shift can be answered now. */
    shiftOpened: () => refused.forEach(comeBack),
    /** The app is at the front again, or on another network: what it knows may be old. */
    lookAgain(): void {
      asked.clear();
      goOn();
    },
    end(): void {
      ended = true;
      stopListening();
      stopWaiting();
      stopRinging?.();
      // nobody would tell when one of them is gone
      for (const order of world.queue().dataFaktur) world.dispatch(removedFaktur(order));
    },
  };
}
