import { useEffect, useEffectEvent } from 'react';

import { useOrderAnswer } from '#/core/orders/useOrderAnswer';
import { useSession } from '#/core/session/useSession';

import { type Order, qLoadLapTransDetail } from './documents';
import type { OrderChanged } from './OrderList';

export type OrderParams = {
  data: { pjnofaktur: string | null };
  /** Hears how the order stands each time it was read. */
  changed?: OrderChanged;
};

export type OrderSession = Record<'appid' | 'reg' | 'uid' | 'kl_id', string>;

/** One order as the server holds it, read for the signed-in outlet. */
export function useOrder({ data, changed }: Partial<OrderParams> = {}) {
  const session = useSession('appid', 'reg', 'uid', 'kl_id');
  const pjnofaktur = data?.pjnofaktur ?? '';
  const read = useOrderAnswer(qLoadLapTransDetail, session && { a: session.appid, reg: session.reg, pjnofaktur });
  const found = read.answer?.loadLapTransDetail;
  const order: Order | undefined = (Number(found?.status) === 1 && found?.data) || undefined;
  const tell = useEffectEvent((now: Order) => changed?.(now));
  useEffect(() => {
    if (order) tell(order);
  }, [order]);
  return { ...read, session, order };
}

/** What a screen gets once its order is there. */
export type LoadedOrder = {
  session: OrderSession;
  order: Order;
  read: Omit<ReturnType<typeof useOrder>, 'session' | 'order'>;
};
