import { getItem, keysOf, multiGet, removeItem, setItem } from '#/core/device/keyValue';

import type { OrderKey } from './records';

/** When the outlet wanted an order to become what. */
export type Change = { at: number; to: number };
/** `changed`: the records and the trainer may not have followed. Each try is kept for itself. */
export type KeptOrder = OrderKey & { changed?: Change };

const ofUser = (uid: string) => `orderTrainer_${uid}_`;
const nameOf = ({ uid, ordno, changed }: KeptOrder) => `${ofUser(uid)}${ordno}${changed ? `_${changed.at}` : ''}`;

/** The phone keeps an order from before it is sent until the trainer has answered. */
export const keepOrder = (key: KeptOrder): Promise<void> =>
  setItem(nameOf(key), JSON.stringify(key)).catch((error: Error) => console.log('trainer order:', error.message));
export const forgetOrder = (key: KeptOrder): Promise<void> => removeItem(nameOf(key)).catch(() => undefined);
export const isKept = async (key: KeptOrder): Promise<boolean> => Boolean(await getItem(nameOf(key)));

export const keptOrders = async (uid: string): Promise<KeptOrder[]> =>
  (await multiGet(await keysOf(ofUser(uid)))).flatMap(([, text]) => (text ? [JSON.parse(text) as KeptOrder] : []));
