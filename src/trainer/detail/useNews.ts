import { useEffect, useEffectEvent } from 'react';

import { followOutletRecord, type OrderKey } from '#/trainer/records';

import { keyOf, type Order } from './order';

/** Runs `tell` whenever the record of an order changes while it is open. */
export function useNews(order: Order | undefined, tell: () => void): void {
  const changed = useEffectEvent(tell);
  const known = useEffectEvent(() => Number(order?.ordstatus));
  const key = order && JSON.stringify(keyOf(order));
  useEffect(() => {
    if (key === undefined) return;
    let heard = false;
    return followOutletRecord(JSON.parse(key) as OrderKey, (record) => {
      // it may have changed before the database was reached
      if (heard || Number(record?.ordstatus ?? known()) !== known()) changed();
      heard = true;
    });
  }, [key]);
}
