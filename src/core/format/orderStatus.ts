type Code = number | string | null | undefined;

/** The statuses of the online store's orders: codes, icon, and their captions in the history and in the filter, whose order this is. */
const statuses: [codes: number[], icon: string, history: string, filter: string][] = [
  [[20], 'hand-holding-usd', '', 'Menunggu Pembayaran'],
  [[6, 7], 'clock', 'Menunggu konfirmasi', 'Menunggu Konfirmasi'],
  [[43], 'clock', '', 'Menunggu Konfirmasi'],
  [[44], 'calendar-check', '', 'Pesanan Diterima'],
  [[45], 'calendar-times', '', 'Pesanan Ditolak'],
  [[49], 'business-time', '', 'Sedang Dalam Proses'],
  [[8, 9], 'history', 'Pesanan Sedang diproses', 'Sedang Diproses'],
  [[10], 'box', 'Pesanan siap diambil', 'Siap Diambil'],
  [[11], 'handshake', 'Pesanan sudah diambil', 'Sudah Diambil'],
  [[12], 'box', 'Pesanan siap diantar', 'Siap Diantar'],
  [[13], 'shipping-fast', 'Pesanan sedang diantar', 'Sedang Diantar'],
  [[14], 'box-open', 'Pesanan sudah diantar', 'Sudah Diantar'],
  [[46, 47], 'question-circle', '', 'Pengajuan Pembatalan'],
  [[16, 17, 18, 19], 'question-circle', '', 'Pengajuan Pembatalan Obat'],
  [[2], 'times', 'Pesanan ditolak', 'Dibatalkan'],
  [[48], 'minus-circle', '', 'Dibatalkan'],
  [[3], 'check-circle', 'Pesanan sudah diterima', 'Selesai'],
  [[50], 'check-circle', '', 'Selesai'],
  [[30], 'exclamation-circle', '', 'Pengajuan Komplain'],
  [[31], 'times-circle', '', 'Komplain Ditolak'],
  [[32], 'check-circle', '', 'Komplain Diterima'],
  [[33], 'reply-all', '', 'Pengembalian Pesanan'],
  [[34], 'undo', '', 'Komplain Selesai'],
  [[0, 41], 'hand-holding-usd', '', ''],
  [[15], 'reply-all', 'Pesanan diretur', ''],
  [[21], 'calendar-times', '', ''],
  [[42], 'exclamation-triangle', '', ''],
];

const find = (code: Code) => (code == null ? undefined : statuses.find(([codes]) => codes.includes(Number(code))));

/** The FontAwesome 5 icon of an online order's status. */
export const statusIcon = (code: Code): string => find(code)?.[1] ?? '';
export const statusCaption = (code: Code): string => find(code)?.[2] ?? '';

/** What orders can be filtered by. */
export const orderStatusFilterList = [...new Set(statuses.map(([, , , caption]) => caption))].filter(Boolean).map((text) => ({
  text,
  pjstatus: statuses.flatMap(([codes, , , caption]) => (caption === text ? codes : [])),
}));

/** How an order placed with a wholesaler stands: its `popstatus`. */
export const pbfStatus = {
  unanswered: 1,
  unpaid: 2,
  refused: 3,
  paid: 4,
  cancelled: 5,
  sent: 6,
  delivered: 7,
  finished: 8,
  returnAsked: 9,
  packed: 10,
  codeAsked: 11,
};

/** Nothing more happens to it. */
export const isOverPbf = (code: Code): boolean => [pbfStatus.refused, pbfStatus.cancelled, pbfStatus.finished].includes(Number(code));

export const listStatusPbf = [
  { icon: 'clock', text: 'Menunggu Konfirmasi', popstatus: [pbfStatus.unanswered] },
  { icon: 'hand-holding-usd', text: 'Menunggu Pembayaran', popstatus: [pbfStatus.unpaid] },
  { icon: 'times', text: 'Pesanan Ditolak', popstatus: [pbfStatus.refused] },
  { icon: 'history', text: 'Pembayaran Berhasil', popstatus: [pbfStatus.paid] },
  { icon: 'minus-circle', text: 'Pesanan Dibatalkan', popstatus: [pbfStatus.cancelled] },
  { icon: 'shipping-fast', text: 'Pesanan Sedang Dikirim', popstatus: [pbfStatus.sent] },
  { icon: 'box-open', text: 'Pesanan Sudah Dikirim', popstatus: [pbfStatus.delivered] },
  { icon: 'check-circle', text: 'Pesanan Selesai', popstatus: [pbfStatus.finished] },
  { icon: 'box-open', text: 'Pengajuan Retur', popstatus: [pbfStatus.returnAsked] },
  { icon: 'box', text: 'Pesanan Siap Dikirim', popstatus: [pbfStatus.packed] },
  { icon: 'times', text: 'Verifikasi OTP', popstatus: [pbfStatus.codeAsked] },
];

const statusPbf = (code: Code) => listStatusPbf.find((status) => status.popstatus.includes(Number(code)));
export const getStatusIconPbf = (code: Code): string => statusPbf(code)?.icon ?? '';
export const getStatusCaptionPbf = (code: Code): string => statusPbf(code)?.text ?? '';
