import { databaseChat } from '#/core/chat/databaseChat';
import { getRefPELA, push, serverTimestamp, update } from '#/core/cloud/realtime';

import type { Order } from './detail/order';
import { notifyTrainer } from './notify';
import { follow } from './records';

/** Each side has a node of its own for an order, and in it a copy of the conversation. */
function nodesOf({ uid_asal, uid_tujuan, ordno }: Order) {
  const [outlet, trainer] = [`${uid_asal}&${ordno}ZU`, `${uid_tujuan}&${ordno}QY`];
  return {
    outlet: `messages/${outlet}`,
    trainer: `messages/${trainer}`,
    ours: `messages/${outlet}/${trainer}`,
    theirs: `messages/${trainer}/${outlet}`,
  };
}

type Stored = { text?: string; createdAt?: number; user?: { _id?: string | number } };

/** The conversation about an order. */
export function trainerChat(order: Order) {
  const { ours, theirs } = nodesOf(order);
  const user = { _id: String(order.uid_asal), name: order.ordnama_asal ?? '' };
  const list = getRefPELA(ours);
  return databaseChat({
    list,
    toMessage: (child) => {
      const { text = '', createdAt = 0, user: from } = child.val() as Stored;
      return from && { id: child.key!, mine: String(from._id) === user._id, text, at: Number(createdAt) };
    },
    compose: ({ text }) => ({ id: push(list).key!, mine: true, text, at: Date.now() }),
    async write({ id, text }) {
      const message = { _id: id, text, createdAt: serverTimestamp(), user };
      await update(getRefPELA(), { [`${ours}/${id}`]: message, [`${theirs}/${id}`]: message });
      const group = { android_group: user.name, android_group_message: [{ en: text }] };
      void notifyTrainer({ to: order.uponsel ?? '', title: user.name, text, ...group });
    },
  });
}

/** The outlet is there until the end of it is called; tells whether the trainer is. */
export function enterChat(order: Order, tell: (presence: string) => void): () => void {
  const { outlet, trainer } = nodesOf(order);
  const write = (path: string, values: object) => void update(getRefPELA(path), values).catch(() => undefined);
  write(outlet, { status: 'online' });
  write(trainer, { created: true });
  const end = follow<string>(`${trainer}/status`, (status) => tell(status ?? ''));
  return () => {
    end();
    write(outlet, { status: 'offline' });
  };
}
