import { useApolloClient } from '@apollo/client/react';
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';

import { wait } from '#/core/server/inTime';
import { useAppSelector } from '#/core/store/hooks';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { QrisWindow } from '#/payment/qris/QrisWindow';
import { useWaitingQris } from '#/payment/qris/useWaitingQris';
import { onNews, theCounter, useWaiting } from '#/payment/theCounter';

import { FinishingPayments } from './FinishingPayments';

/**
 * Goes on where this phone stopped when the app closed or its user was signed out, and brings back a sale that the server
 * doesn't have once the till is empty. Codes that wait to be scanned are shown here, whatever screen made them.
 */
export const LeftBehind = () => {
  const { warn, alerts } = useAlerts();
  const client = useApolloClient();
  const qris = useWaitingQris(warn);
  const show = useEffectEvent(qris.show);
  useEffect(() => onNews((news) => news.kind === 'waiting' && show(news.code)), []);

  const [finished, setFinished] = useState(false);
  const [slow, setSlow] = useState(false);
  const waiting = useWaiting();
  useEffect(() => {
    // most times there is nothing to finish
    const timer = setTimeout(() => setSlow(true), 500);
    const finish = async () => (await theCounter(client)).goOn();
    // the till comes first
    const findCode = async () => {
      await wait(500);
      await (await theCounter(client)).findCode();
    };
    finish()
      .finally(() => setFinished(true))
      .then(findCode)
      .catch((error: Error) => console.log('payments left behind:', error.message));
    return () => clearTimeout(timer);
  }, [client]);

  const empty = useAppSelector(({ transaksipenjualanReducer: { cart, loadingPJ } }) => !cart.length && !loadingPJ);
  const focused = useIsFocused();
  const free = focused && empty && finished;
  useEffect(() => {
    if (free)
      theCounter(client)
        .then((counter) => counter.bringBack())
        .catch((error: Error) => console.log('no sale brought back:', error.message));
  }, [free, client]);

  return (
    <>
      {qris.used && <QrisWindow {...qris} />}
      {alerts}
      <FinishingPayments visible={focused && (waiting || (!finished && slow))} codes="now" />
    </>
  );
};
