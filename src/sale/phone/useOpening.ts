import { useApolloClient } from '@apollo/client/react';
import { useCallback, useEffect, useEffectEvent, useState } from 'react';

import { useIsOpen } from '#/core/hooks/useIsOpen';
import type { Navigation } from '#/core/navigation/types';
import { LogGenerateTS } from '#/core/server/eventBus';
import { useAppDispatch } from '#/core/store/hooks';
import type { Alerts } from '#/core/ui/dialog/useAlerts';
import { getAksesDiskon } from '#/sale/discount/discountAccess';
import { getDataShift, loadTill } from '#/sale/opening';
import { saleStamp } from '#/sale/saleStamp';
import { penjualanReset } from '#/sale/state';

/** Loads what the till needs when it opens. `shiftMissing`: the cashier has to open a shift first. */
export function useOpening(warn: Alerts['warn'], navigation: Navigation) {
  const dispatch = useAppDispatch();
  const client = useApolloClient();
  const [loading, setLoading] = useState(true);
  const [shiftMissing, setShiftMissing] = useState(false);

  /** For a new sale: a colleague may have opened the discount for the one before. */
  const askDiscount = useCallback(() => void dispatch(getAksesDiskon({ client })), [dispatch, client]);

  const isOpen = useIsOpen();
  const open = useEffectEvent(async () => {
    const asked = dispatch(getDataShift()).catch(() => 'unknown' as const);
    // nobody sells before the shift is known, nor pays without the settings: the rest doesn't hold up a slow phone meanwhile
    setTimeout(() => {
      dispatch(loadTill({ client })).catch((error: Error) => console.log('sale settings:', error.message));
    });
    const stamp = saleStamp();
    setTimeout(() => {
      if (!isOpen()) return;
      askDiscount();
      void LogGenerateTS(stamp);
    }, 500);
    const shift = await asked;
    if (!isOpen()) return;
    setLoading(false);
    setShiftMissing(shift === 'closed');
    if (shift === 'unknown') {
      askDiscount();
      dispatch(penjualanReset());
      warn('Terjadi kesalahan saat get status shift. ', {
        // a receipt may have opened meanwhile
        after: () => navigation.isFocused() && navigation.navigate('screenDashboard', undefined, { pop: true }),
      });
    }
  });
  useEffect(() => void open(), []);

  return { loading, shiftMissing, setShiftMissing, askDiscount };
}
