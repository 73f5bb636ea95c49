import { useApolloClient } from '@apollo/client/react';
import { useEffect, useState } from 'react';
import { useStore } from 'react-redux';

import { systemAlert } from '#/core/device/alert';
import type { Navigation } from '#/core/navigation/types';
import { LogGenerateTS } from '#/core/server/eventBus';
import { sessionCount } from '#/core/session/session';
import type { RootState } from '#/core/store/store';
import { ProgressDialog } from '#/core/ui/Progress';
import type { Alerts } from '#/core/ui/useAlerts';
import { openReceipt } from '#/payment/openReceipt';
import type { QrisWorld } from '#/payment/qris/createQris';
import { undisturbed } from '#/payment/qris/waiting';
import type { Options, Payment } from '#/payment/save/payment';
import { phone } from '#/payment/save/phone';
import { saveSale } from '#/payment/save/saveSale';
import { keepStamp, stampFor } from '#/payment/save/stamp';
import { getIdentitas } from '#/sale/identity';
import { ShiftNotice } from '#/sale/phone/ShiftNotice';
import { saleStamp } from '#/sale/saleStamp';
import { penjualanReset } from '#/sale/state';

/** What the payment screen knows of a payment; the rest is the sale's own. */
export type Paid = Pick<Payment, 'fakturdetail' | 'promotion' | 'step' | 'wholePercents'>;

/**
 * Saves the sale in the cart once the cashier has confirmed its payment. `pay` ends at the receipt, or tells what went
 * wrong and leaves everything as it was. Put `paying` at the end of the screen's layout.
 */
export function usePaying({ navigation, warn }: { navigation: Navigation; warn: Alerts['warn'] }) {
  const client = useApolloClient();
  const store = useStore<RootState>();
  const [ts, setTs] = useState(() => stampFor(store.getState().transaksipenjualanReducer.cart));
  useEffect(() => void LogGenerateTS(ts), [ts]);
  const [running, setRunning] = useState(false);
  const [giveUp, setGiveUp] = useState<{ run: () => void }>();
  const [shiftMissing, setShiftMissing] = useState(false);

  /** Runs one way of saving, with the progress shown. Gives nothing when somebody else is signed in by the end. */
  const run = async <T,>(paid: Paid, save: (payment: Payment, world: QrisWorld, options: Options) => Promise<T>): Promise<T | undefined> => {
    const session = sessionCount();
    setRunning(true);
    try {
      const { cart, detail, gudang, sales, shift, stgmembership, listCustom } = store.getState().transaksipenjualanReducer;
      const sale = { cart, detail, gudang, sales, shift, stgmembership };
      const payment = { ...paid, ts, identitas: await getIdentitas(), sale, listCustom };
      const outcome = await save(payment, phone(client), { offerCancel: (cancel) => setGiveUp(cancel && { run: cancel }) });
      return session === sessionCount() ? outcome : undefined;
    } finally {
      setRunning(false);
    }
  };

  const pay = async (paid: Paid): Promise<void> => {
    const outcome = await run(paid, (...payment) => undisturbed(() => saveSale(...payment)));
    if (outcome?.kind === 'failed') {
      if (outcome.unsure) keepStamp(ts, store.getState().transaksipenjualanReducer.cart);
      systemAlert('', outcome.message);
    }
    if (outcome?.kind === 'no-shift') setShiftMissing(true);
    if (outcome?.kind !== 'saved') return;
    store.dispatch(penjualanReset());
    openReceipt(outcome.pjid);
    void LogGenerateTS(saleStamp());
  };

  return {
    pay,
    run,
    /** The server holds a sale under the old time stamp that isn't this one. */
    newStamp: () => setTs(saleStamp()),
    paying: (
      <>
        <ProgressDialog visible={running} message="Loading..." onCancel={giveUp?.run} />
        <ShiftNotice isVisible={shiftMissing} onClose={() => setShiftMissing(false)} warn={warn} navigation={navigation} />
      </>
    ),
  };
}
