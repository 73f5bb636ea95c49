import { themeobject } from '#/core/stage/theme';

import { standing } from './look';

/** How an order stands: the back office's `ordstatus`. */
export const orderState = {
  /** By the trainer. */
  unanswered: 0,
  /** And paid. */
  booked: 1,
  refused: 2,
  finished: 3,
  cancelled: 4,
  /** The trainer has accepted. */
  unpaid: 5,
  /** The trainer says that the visit is over: the outlet has to agree. */
  endAsked: 6,
  cancelAskedByTrainer: 7,
  cancelAskedByOutlet: 8,
  paying: 9,
};

type Row = { text: string; icon: string; color: string };

export const lstStatus: Record<number, Row> = {
  [orderState.unanswered]: { text: 'Menunggu Konfirmasi', icon: 'clock', color: themeobject.lightgray },
  [orderState.booked]: { text: 'Order Diterima', icon: 'calendar-check', color: standing.good },
  [orderState.refused]: { text: 'Order Ditolak', icon: 'calendar-times', color: standing.bad },
  [orderState.finished]: { text: 'Order Selesai', icon: 'check-circle', color: standing.good },
  [orderState.cancelled]: { text: 'Order Dibatalkan', icon: 'minus-circle', color: standing.bad },
  [orderState.unpaid]: { text: 'Menunggu Pembayaran', icon: 'hand-holding-usd', color: themeobject.main },
  [orderState.endAsked]: { text: 'Konfirmasi Selesai', icon: 'business-time', color: themeobject.main },
  [orderState.cancelAskedByTrainer]: { text: 'Pengajuan Pembatalan Dari Trainer', icon: 'question-circle', color: standing.asked },
  [orderState.cancelAskedByOutlet]: { text: 'Pengajuan Pembatalan Dari Apotek / Klinik', icon: 'question-circle', color: standing.asked },
  [orderState.paying]: { text: 'Konfirmasi Pembayaran', icon: 'hand-holding-usd', color: standing.paying },
  10: { text: '', icon: 'clock', color: themeobject.main },
};

type Code = number | string | null;
const rowOf = (code: Code): Row | undefined => lstStatus[parseInt(String(code), 10)];

export const getStatus = (code: Code = 0): string => rowOf(code)?.text ?? '';
export const getStatusIcon = (code: Code = 0): string => rowOf(code)?.icon ?? 'cog';
export const getStatusIconColor = (code: Code = 0): Row =>
  rowOf(code) ?? { text: 'Status Undifined!', icon: 'cog', color: themeobject.accent };

/** What kind of visit it is. */
export const showJenis = (jenis: Code | undefined): string => ({ 1: 'Demo', 2: 'Training' })[Number(jenis)] ?? '';
