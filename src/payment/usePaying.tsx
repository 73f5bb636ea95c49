import { useApolloClient } from '@apollo/client/react';
import { useEffect, useState } from 'react';
import { useStore } from 'react-redux';

import { systemAlert, useAlertOpen } from '#/core/device/alert';
import { useAction } from '#/core/hooks/useAction';
import type { Navigation } from '#/core/navigation/types';
import { LogGenerateTS } from '#/core/server/eventBus';
import { getIdentitas } from '#/core/session/identity';
import { sessionCount } from '#/core/session/session';
import { useAppDispatch } from '#/core/store/hooks';
import type { RootState } from '#/core/store/store';
import { ReadyForCodes } from '#/core/ui/dialog/ScannedCodes';
import type { Alerts } from '#/core/ui/dialog/useAlerts';
import { ProgressDialog } from '#/core/ui/Progress';
import type { Confirmed, Payment } from '#/payment/save/payment';
import { hideSaved, onNews, theCounter, useWayOut } from '#/payment/theCounter';
import { getDataShift } from '#/sale/opening';
import { ShiftNotice } from '#/sale/phone/ShiftNotice';
import { saleStamp } from '#/sale/saleStamp';

import { useLateCodes } from './useLateCodes';

/** What the payment screen knows of a payment; the rest is the sale's own. */
export type Paid = Pick<Payment, 'fakturdetail' | 'promotion' | 'step' | 'wholePercents'>;

/**
 * Saves the sale in the cart once the cashier has confirmed its payment. `pay` ends at the receipt or at a QRIS code, or
 * tells what went wrong and leaves everything as it was. Put `paying` at the end of the screen's layout.
 */
export function usePaying({ navigation, warn }: { navigation: Navigation; warn: Alerts['warn'] }) {
  const client = useApolloClient();
  const store = useStore<RootState>();
  const dispatch = useAppDispatch();
  const [ts, setTs] = useState(() => saleStamp());
  useEffect(() => void LogGenerateTS(ts), [ts]);
  useEffect(hideSaved, []);
  const [running, setRunning] = useState(false);
  const giveUp = useWayOut();
  // the counter's questions wait for an answer: a slow phone would open the waiting window over them
  const asked = useAlertOpen();
  const [shiftMissing, setShiftMissing] = useState(false);
  const [findShift, findingShift] = useAction(async () => {
    // closed on another device, which may have opened the next one
    const shift = await dispatch(getDataShift()).catch(() => 'unknown');
    if (shift === 'open') warn('Shift sudah berganti. Tekan bayar lagi untuk menjual di shift yang baru.');
    else setShiftMissing(true);
  });
  useEffect(() => onNews((news) => news.kind === 'no-shift' && !news.earlier && void findShift()), [findShift]);

  useLateCodes();

  const pay = async (paid: Paid, kind: Confirmed['kind'] = 'sale'): Promise<void> => {
    const session = sessionCount();
    setRunning(true);
    hideSaved();
    try {
      const { cart, detail, gudang, sales, shift, stgmembership, listCustom, date } = store.getState().transaksipenjualanReducer;
      const sale = { cart, detail, gudang, sales, shift, stgmembership };
      const payment = { ...paid, ts, start: date.getTime(), identitas: await getIdentitas(), sale, listCustom };
      await (await theCounter(client)).pay(kind, payment);
    } catch (error) {
      // the phone has it written down: it goes on with the next payment, or when the till opens
      console.log('payment interrupted:', (error as Error).message);
      if (session === sessionCount()) systemAlert('', 'Penjualan mungkin sudah tersimpan. Tekan bayar lagi untuk memeriksanya.');
    } finally {
      setRunning(false);
      // the server may hold an unpaid sale under the old one
      if (kind === 'qris') setTs(saleStamp());
    }
  };

  return {
    pay,
    paying: (
      <>
        <ProgressDialog visible={(running || findingShift) && !asked} message="Loading..." codes="now" onCancel={giveUp} />
        <ShiftNotice isVisible={shiftMissing} onClose={() => setShiftMissing(false)} warn={warn} navigation={navigation} />
        <ReadyForCodes />
      </>
    ),
  };
}
