import { useApolloClient } from '@apollo/client/react';
import { useEffect, useState } from 'react';

import { useAction } from '#/core/hooks/useAction';
import type { QrisCode } from '#/payment/qris/createQris';
import type { News } from '#/payment/save/counter';
import { onNews, theCounter } from '#/payment/theCounter';

import type { Cancelled } from './codes';

function said(cancelled: Cancelled, { pjnofaktur }: QrisCode): string | undefined {
  if (cancelled.kind === 'cancelled') return undefined;
  if (cancelled.kind === 'inactive') return `Kode QRIS faktur ${pjnofaktur} tidak aktif lagi. Periksa apakah pelanggan sudah membayar.`;
  return (cancelled.kind === 'refused' && cancelled.message) || 'Terjadi kesalahan saat Batal Pembayaran QRIS';
}

/** Whether it is cancelled or paid, or its sale by another code. */
const isOver = ({ ReferenceId }: QrisCode, news: News): boolean =>
  (news.kind === 'cancelled' && news.code.ReferenceId === ReferenceId) ||
  (news.kind === 'paid' && [news.code, ...(news.others ?? [])].some((code) => code.ReferenceId === ReferenceId));

/**
 * The code that a screen shows for scanning. It goes away once it has been paid or cancelled. After a cancellation that
 * failed the cashier may `close` it, and sell on: a code that has run out never holds up the till.
 */
export function useWaitingQris(warn: (message: string) => void) {
  const client = useApolloClient();
  const [shown, setShown] = useState<{ code: QrisCode; closable: boolean } | null>();
  useEffect(() => onNews((news) => setShown((now) => (now && isOver(now.code, news) ? null : now))), []);
  const [cancel, cancelling] = useAction(async () => {
    if (!shown) return;
    const { code } = shown;
    let stop = () => {};
    // its receipt opens then: nobody waits for the end of this any more
    const paid = new Promise<'paid'>((done) => {
      stop = onNews((news) => isOver(code, news) && done('paid'));
    });
    const cancelled = await Promise.race([paid, theCounter(client).then((counter) => counter.takeBack(code))]).finally(stop);
    if (cancelled === 'paid') return;
    const trouble = said(cancelled, code);
    // another one may have come
    setShown((now) => (now?.code !== code ? now : trouble ? { code, closable: true } : null));
    if (trouble) warn(trouble);
  });
  return {
    /** Whether there has been one. */
    used: shown !== undefined,
    code: shown?.code,
    // the till finds one again that is in sight, and may be being taken back
    show: (code: QrisCode) => setShown((now) => (now?.code.ReferenceId === code.ReferenceId ? now : { code, closable: false })),
    batalPembayaranQris: () => void cancel(),
    cancelling,
    close: shown?.closable ? () => setShown(null) : undefined,
  };
}
