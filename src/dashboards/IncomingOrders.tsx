import { type ComponentType, useEffect, useState } from 'react';

import { getRefKORA, onChildAdded, onChildRemoved, watch } from '#/core/cloud/realtime';
import { getItem } from '#/core/device/keyValue';
import { bringToFront } from '#/core/device/links';
import { startVibration, stopVibration } from '#/core/device/vibration';
import { readSession, sessionCount } from '#/core/session/session';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { changeIndex, type IncomingOrder, removedFaktur, setDataFaktur } from '#/core/store/orderQueue';

export type IncomingOrderProps = {
  item: IncomingOrder;
  isBack2Close: boolean;
  /** The order can't be shown here: the next one gets its turn. */
  changeIndex: () => void;
  /** The user may accept and reject orders. */
  aksesPopup: boolean;
};

type Session = Awaited<ReturnType<typeof readUser>>;
const readUser = () => readSession('appid', 'uid', 'dokid', 'aksesMenu');

function mayAnswer({ dokid, aksesMenu }: Session): boolean {
  if (Number(dokid) !== 0) return true;
  try {
    return (JSON.parse(aksesMenu) as { mn_kode: string }[]).some(({ mn_kode }) => mn_kode === '54.6');
  } catch {
    return false;
  }
}

/** Keeps the online store's new orders in the queue as long as the home is open. Gives the user whose orders they are. */
function useOrderWatch(): Session | undefined {
  const dispatch = useAppDispatch();
  const [user, setUser] = useState<Session>();
  useEffect(() => {
    const asked = sessionCount();
    let open = true;
    let stop = () => {};
    const start = async () => {
      const session = await readUser();
      const a = session.appid;
      if (!open || !a || asked !== sessionCount()) return;
      setUser(session);
      const node = getRefKORA(`tra_penjualan_pasro/${a}`);
      const stops = [
        onChildRemoved(node, (child) => {
          bringToFront();
          dispatch(removedFaktur({ ...child.val(), key: child.key!, a }));
        }),
        onChildAdded(node, (child) => {
          bringToFront();
          const order = child.val();
          if (!order?.status) dispatch(setDataFaktur({ ...order, key: child.key!, a }));
        }),
      ];
      stop = watch(() => stops.forEach((end) => end()));
    };
    start().catch((error: Error) => console.log('incoming orders:', error.message));
    return () => {
      open = false;
      stop();
    };
  }, [dispatch]);
  return user;
}

/** Calls the user to the newest order that waits for an answer: the phone vibrates, and `Popup` shows it. */
export const IncomingOrders = ({ tab, Popup }: { tab: number; Popup?: ComponentType<IncomingOrderProps> }) => {
  const dispatch = useAppDispatch();
  const user = useOrderWatch();
  const queue = useAppSelector((state) => state.transaksiPasro.dataFaktur);

  // an order that can't be shown gets another turn when the queue has changed, not before: else two of them would take turns forever
  const keys = queue.map(({ key }) => key).sort().join();
  const [passed, setPassed] = useState({ keys, orders: [] as string[] });
  const skipped = passed.keys === keys ? passed.orders : [];
  const item = queue.filter(({ key }) => !skipped.includes(key)).at(-1);
  const shown = item?.key;

  const uid = user?.uid;
  useEffect(() => {
    if (!shown || !uid) return undefined;
    let waiting = true;
    void Promise.all([getItem(`${uid}ntfOn`), getItem(`${uid}vbrOn`)]).then((switches) => {
      if (waiting && !switches.includes('9')) startVibration();
    });
    return () => {
      waiting = false;
      stopVibration();
    };
    // the switches may have changed since the last look at another tab
  }, [shown, uid, tab]);

  if (!Popup || !item || !user) return null;
  const skip = () => {
    setPassed({ keys, orders: [...skipped, item.key] });
    dispatch(changeIndex(item));
  };
  return <Popup key={item.key} item={item} isBack2Close={false} changeIndex={skip} aksesPopup={mayAnswer(user)} />;
};
