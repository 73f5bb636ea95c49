import { useEffect, useEffectEvent } from 'react';

import type { Alerts } from '#/core/ui/useAlerts';
import { useQrisWindow } from '#/payment/qris/useQrisWindow';
import { findWaitingQris } from '#/payment/qris/waiting';

/** Shows the code again that this phone left waiting when a payment screen was left or the app closed. */
export const WaitingQris = ({ warn }: { warn: Alerts['warn'] }) => {
  const { showQris, qrisWindow } = useQrisWindow(warn);
  const look = useEffectEvent(async () => {
    const code = await findWaitingQris();
    if (code) showQris(code);
  });
  useEffect(() => {
    look().catch((error: Error) => console.log('waiting QRIS payments:', error.message));
  }, []);
  return qrisWindow;
};
