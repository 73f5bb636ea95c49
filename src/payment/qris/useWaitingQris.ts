import { useEffect, useState } from 'react';

import { useAction } from '#/core/ui/useAction';
import type { QrisCode } from '#/payment/qris/createQris';
import { cancelQris, onPaid } from '#/payment/qris/waiting';

/**
 * The code that a screen shows for scanning. It goes away once it has been paid or cancelled. After a cancellation that
 * failed the cashier may `close` it, and sell on: a code that has run out never holds up the till.
 */
export function useWaitingQris(warn: (message: string) => void) {
  const [shown, setShown] = useState<{ code: QrisCode; closable: boolean }>();
  useEffect(() => onPaid((ReferenceId) => setShown((now) => (now?.code.ReferenceId === ReferenceId ? undefined : now))), []);
  const [cancel, cancelling] = useAction(async () => {
    if (!shown) return;
    const trouble = await cancelQris(shown.code);
    // paid meanwhile: the code is gone already
    setShown((now) => (now?.code === shown.code && trouble ? { ...shown, closable: true } : undefined));
    if (trouble) warn(trouble);
  });
  return {
    code: shown?.code,
    show: (code: QrisCode) => setShown({ code, closable: false }),
    batalPembayaranQris: () => void cancel(),
    cancelling,
    close: shown?.closable ? () => setShown(undefined) : undefined,
  };
}
