import { useApolloClient } from '@apollo/client/react';
import { useEffect, useEffectEvent, useState } from 'react';

import { systemAlert } from '#/core/device/alert';
import { sessionCount } from '#/core/session/session';
import { useAppDispatch } from '#/core/store/hooks';
import { ProgressDialog } from '#/core/ui/Progress';
import { snackSuccess } from '#/core/ui/toast';
import type { Alerts } from '#/core/ui/useAlerts';
import { openReceipt } from '#/payment/openReceipt';
import { useQrisWindow } from '#/payment/qris/useQrisWindow';
import { findWaitingQris, watchPayment } from '#/payment/qris/waiting';
import type { Unfinished } from '#/payment/save/payment';
import { phone, readUnfinished } from '#/payment/save/phone';
import { keepStamp } from '#/payment/save/stamp';
import { resume } from '#/payment/unfinished';
import { getIdentitas } from '#/sale/identity';
import { restoreSale } from '#/sale/repricing';

/**
 * Goes on where this phone stopped when the app closed: a sale that was being saved is saved to its end, and a code that
 * waits to be scanned is shown again.
 */
export const LeftBehind = ({ warn }: { warn: Alerts['warn'] }) => {
  const client = useApolloClient();
  const dispatch = useAppDispatch();
  const { showQris, qrisWindow } = useQrisWindow(warn);
  const [running, setRunning] = useState(false);
  const [giveUp, setGiveUp] = useState<{ run: () => void }>();

  const finish = async (unfinished: Unfinished) => {
    const session = sessionCount();
    setRunning(true);
    const outcome = await resume(unfinished, phone(client), { offerCancel: (cancel) => setGiveUp(cancel && { run: cancel }) });
    setRunning(false);
    if (session !== sessionCount()) return;
    if (outcome.kind === 'saved') {
      snackSuccess('Penjualan berhasil disimpan');
      openReceipt(outcome.pjid);
    } else if (outcome.kind === 'waiting') {
      await watchPayment(outcome.code);
      showQris(outcome.code);
    } else {
      const { cart, detail, gudang, sales } = unfinished.payment.sale;
      dispatch(restoreSale({ cart, detail, gudang, sales }));
      if (outcome.kind !== 'failed') return;
      if ('unsure' in outcome && outcome.unsure) keepStamp(unfinished.payment.ts, cart);
      systemAlert('', outcome.message);
    }
  };
  const look = useEffectEvent(async () => {
    const unfinished = await readUnfinished(await getIdentitas());
    if (unfinished) return finish(unfinished);
    const code = await findWaitingQris();
    return code && showQris(code);
  });
  useEffect(() => {
    look().catch((error: Error) => console.log('payments left behind:', error.message));
  }, []);
  return (
    <>
      {qrisWindow}
      <ProgressDialog visible={running} message="Loading..." onCancel={giveUp?.run} />
    </>
  );
};
