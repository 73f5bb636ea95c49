import { keysOf, multiGet, removeItem, setItem } from '#/core/device/keyValue';

import type { OrderKey } from './records';

const nameOf = (uid: string, ordno: string) => `orderTrainer_${uid}_${ordno}`;

/** `changed`: the outlet has asked for a change, and the records and the trainer may not have followed. */
export type KeptOrder = OrderKey & { changed?: boolean };

/** The phone keeps an order from before it is sent until the trainer has answered. */
export const keepOrder = (key: KeptOrder): Promise<void> =>
  setItem(nameOf(key.uid, key.ordno), JSON.stringify(key)).catch((error: Error) => console.log('trainer order:', error.message));
export const forgetOrder = ({ uid, ordno }: OrderKey): Promise<void> => removeItem(nameOf(uid, ordno)).catch(() => undefined);

export const keptOrders = async (uid: string): Promise<KeptOrder[]> =>
  (await multiGet(await keysOf(nameOf(uid, '')))).map(([, text]) => JSON.parse(text ?? '') as KeptOrder);
