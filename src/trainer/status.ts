import { themeobject } from '#/core/stage/theme';

import { standing } from './look';

type Row = { text: string; icon: string; color: string };

/** How an order stands, by its `ordstatus`. */
export const lstStatus: Record<number, Row> = {
  0: { text: 'Menunggu Konfirmasi', icon: 'clock', color: themeobject.lightgray },
  1: { text: 'Order Diterima', icon: 'calendar-check', color: standing.good },
  2: { text: 'Order Ditolak', icon: 'calendar-times', color: standing.bad },
  3: { text: 'Order Selesai', icon: 'check-circle', color: standing.good },
  4: { text: 'Order Dibatalkan', icon: 'minus-circle', color: standing.bad },
  5: { text: 'Menunggu Pembayaran', icon: 'hand-holding-usd', color: themeobject.main },
  6: { text: 'Konfirmasi Selesai', icon: 'business-time', color: themeobject.main },
  7: { text: 'Pengajuan Pembatalan Dari Trainer', icon: 'question-circle', color: standing.asked },
  8: { text: 'Pengajuan Pembatalan Dari Apotek / Klinik', icon: 'question-circle', color: standing.asked },
  9: { text: 'Konfirmasi Pembayaran', icon: 'hand-holding-usd', color: standing.paying },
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
