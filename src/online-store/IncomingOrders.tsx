import { useEffect, useState } from 'react';
import { useStore } from 'react-redux';

import { getRefKORA, onChildAdded, onChildRemoved, remove } from '#/core/cloud/realtime';
import { useAlertOpen } from '#/core/device/alert';
import { bringToFront } from '#/core/device/links';
import { onConnectionDoubtful } from '#/core/device/network';
import { loopSound } from '#/core/device/sound';
import { typingPlace } from '#/core/device/typingPlace';
import { startVibration, stopVibration } from '#/core/device/vibration';
import { useLoaded } from '#/core/hooks/useLoaded';
import { inTime } from '#/core/server/inTime';
import { joinUrl, postForm } from '#/core/server/post';
import { rightsOf } from '#/core/session/rights';
import { onSessionChanged, readSession, sessionCount } from '#/core/session/session';
import { branch } from '#/core/stage/branch';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import type { RootState } from '#/core/store/store';
import { sistemCheckNotif } from '#/core/store/systemChecks';
import { Popup } from '#/core/ui/dialog/Popup';
import { betweenCodes, handsFree } from '#/core/ui/dialog/scanning';
import { snackWarning } from '#/core/ui/toast';
import { codeScanned } from '#/payment/qris/onShow';
import { openedShifts } from '#/payment/shift/opened';

import { readAlerts } from './alertSwitches';
import { IncomingOrderPopup } from './IncomingOrderPopup';
import { orderOnShow } from './orderQueue';
import { type OrderInfo, watchOrders } from './orderWatch';
import bell from './pasro_order_notification_long.mp3';

type Session = Awaited<ReturnType<typeof readUser>>;
const readUser = () => readSession('appid', 'uid', 'dokid', 'lvl', 'aksesMenu');

/** Home care is for the doctor it was ordered from; the clinic's own is for everyone who answers orders. */
function concerns(user: Session, data: { isHomecare?: boolean; itemObat?: { dokid?: number | string }[] }): boolean {
  const doctor = Number(data.itemObat?.[0]?.dokid);
  return !data.isHomecare || doctor === Number(user.dokid) || user.lvl === '1' || (doctor === 0 && rightsOf(user).hasCode('54.6'));
}

/** Calls the user as far as he has left it switched on. */
function ring(uid: string): () => void {
  let wanted = true;
  let silence = () => {};
  void readAlerts(uid).then(({ ntfOn, sndOn, vbrOn }) => {
    if (!wanted || !ntfOn) return;
    if (vbrOn) startVibration();
    if (sndOn) silence = loopSound(bell);
  });
  return () => {
    wanted = false;
    stopVibration();
    silence();
  };
}

let lookAgain = () => {};
onConnectionDoubtful(() => lookAgain());

type Watch = { user: Session; orders: ReturnType<typeof watchOrders> };

/** Watches the tenant's incoming orders as long as the home is open and the account signed in. */
function useOrders(): Watch | undefined {
  const store = useStore<RootState>();
  const dispatch = useAppDispatch();
  const [watch, setWatch] = useState<Watch>();
  useEffect(() => {
    const asked = sessionCount();
    const ends: (() => void)[] = [];
    const end = () => ends.splice(0).forEach((stop) => stop());
    let open = true;
    const start = async () => {
      const user = await readUser();
      const a = user.appid;
      if (!open || !a || asked !== sessionCount()) return;
      const orders = watchOrders({
        // a phone's date may be put right at any moment
        now: () => performance.now(),
        later: (fn, milliseconds) => {
          const timer = setTimeout(fn, milliseconds);
          return () => clearTimeout(timer);
        },
        queue: () => store.getState().transaksiPasro,
        dispatch,
        listen: (added, removed) => {
          const node = getRefKORA(`tra_penjualan_pasro/${a}`);
          const stops = [
            onChildRemoved(node, ({ key }) => {
              bringToFront();
              removed({ key: key! });
            }),
            onChildAdded(node, (child) => {
              bringToFront();
              const order = child.val();
              if (!order?.status) added({ ...order, key: child.key!, a });
            }),
          ];
          return () => stops.forEach((stop) => stop());
        },
        removeNode: (order) => inTime(remove(getRefKORA(`tra_penjualan_pasro/${order.a}/${order.key}`))),
        info: (order) =>
          postForm<OrderInfo>(
            joinUrl(branch.serverUrl, 'mob-orderpasro/info'),
            { a: order.a, faktur: order.key },
            { headers: { kora: 'true' }, done: 'any' },
          ),
        concerns: (data) => concerns(user, data),
        ring: () => ring(user.uid),
        gone: ({ key }, isNews) => {
          dispatch(sistemCheckNotif());
          if (isNews) snackWarning(`Order ${key} sudah ditangani. Lihat hasilnya di daftar Order Online.`);
        },
        // it keeps its place on the home
        aside: () => dispatch(sistemCheckNotif()),
      });
      lookAgain = orders.lookAgain;
      ends.push(orders.end, onSessionChanged(end));
      setWatch({ user, orders });
    };
    start().catch((error: Error) => console.log('incoming orders:', error.message));
    return () => {
      open = false;
      end();
    };
  }, [store, dispatch]);
  return watch;
}

/**
 * Whether the screen is covered: while an order is `open`, and for a moment after. A colleague's answer takes it from under a finger that was
 * about to answer it. After that whoever was typing goes on where he was.
 */
function useCover(open: boolean): boolean {
  const [cover, setCover] = useState<{ leadBack: () => void }>();
  if (open && !cover) setCover({ leadBack: typingPlace() });
  useEffect(() => cover?.leadBack, [cover]);
  useEffect(() => {
    if (open || !cover) return undefined;
    let over = true;
    // with it goes the focus: a code that is on its way would be cut
    const timer = setTimeout(() => void betweenCodes().then(() => over && setCover(undefined)), 800);
    return () => {
      over = false;
      clearTimeout(timer);
    };
  }, [open, cover]);
  return Boolean(cover);
}

/** Calls the user to the order that waits for an answer, and shows it. */
export const IncomingOrders = () => {
  const watch = useOrders();
  const shifts = openedShifts.use();
  useEffect(() => watch?.orders.shiftOpened(), [watch, shifts]);
  const item = useAppSelector((state) => orderOnShow(state.transaksiPasro));
  const [open, setOpen] = useState<string>();
  // it would lie over a message that nobody has read yet, which would seem to be about this order
  const unread = useAlertOpen();
  const next = unread && item?.key !== open ? undefined : item?.key;
  // its window must not disturb whoever types or scans; the one after it takes its place at once
  const shown = useLoaded(next, (key) => (covered ? betweenCodes() : handsFree().then(codeScanned).then(betweenCodes)).then(() => key));
  if (shown !== open) setOpen(shown);
  const covered = useCover(Boolean(watch && item && shown));
  if (!watch || !item || !shown) return <Popup phase={covered ? 'open' : 'hidden'}>{null}</Popup>;
  const aksesPopup = Number(watch.user.dokid) !== 0 || rightsOf(watch.user).hasCode('54.6');
  return <IncomingOrderPopup key={item.key} item={item} isBack2Close={!aksesPopup} aksesPopup={aksesPopup} orders={watch.orders} />;
};
