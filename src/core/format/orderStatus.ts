type Code = number | string | null | undefined;

/** How an order of the online store stands: its `pjstatus`. Some differ by whether it is delivered or collected. */
export const orderStatus = {
  inCart: 0,
  cancelled: 2,
  finished: 3,
  unansweredDelivery: 6,
  unansweredPickup: 7,
  acceptedDelivery: 8,
  acceptedPickup: 9,
  readyForPickup: 10,
  collected: 11,
  readyForDelivery: 12,
  onItsWay: 13,
  delivered: 14,
  returned: 15,
  unpaid: 20,
  expired: 21,
  complaint: 30,
  complaintRefused: 31,
  complaintAccepted: 32,
  complaintReturn: 33,
  complaintClosed: 34,
};

/** Somebody wants it cancelled. */
export const cancelAsked = [16, 17, 18, 19];
/** Of these, the outlet has to answer. */
export const cancelUnanswered = [17, 19];

/** Home care has statuses of its own. */
export const careStatus = {
  unanswered: 43,
  accepted: 44,
  refused: 45,
  cancelAsked: 46,
  cancelUnanswered: 47,
  cancelled: 48,
  begun: 49,
  finished: 50,
};
export const isHomeCare = (code: Code): boolean => Number(code) >= 40;

/** Codes, icon, and the captions in the history and in the filter, whose order this is. */
const statuses: [codes: number[], icon: string, history: string, filter: string][] = [
  [[orderStatus.unpaid], 'hand-holding-usd', '', 'Menunggu Pembayaran'],
  [[orderStatus.unansweredDelivery, orderStatus.unansweredPickup], 'clock', 'Menunggu konfirmasi', 'Menunggu Konfirmasi'],
  [[careStatus.unanswered], 'clock', '', 'Menunggu Konfirmasi'],
  [[careStatus.accepted], 'calendar-check', '', 'Pesanan Diterima'],
  [[careStatus.refused], 'calendar-times', '', 'Pesanan Ditolak'],
  [[careStatus.begun], 'business-time', '', 'Sedang Dalam Proses'],
  [[orderStatus.acceptedDelivery, orderStatus.acceptedPickup], 'history', 'Pesanan Sedang diproses', 'Sedang Diproses'],
  [[orderStatus.readyForPickup], 'box', 'Pesanan siap diambil', 'Siap Diambil'],
  [[orderStatus.collected], 'handshake', 'Pesanan sudah diambil', 'Sudah Diambil'],
  [[orderStatus.readyForDelivery], 'box', 'Pesanan siap diantar', 'Siap Diantar'],
  [[orderStatus.onItsWay], 'shipping-fast', 'Pesanan sedang diantar', 'Sedang Diantar'],
  [[orderStatus.delivered], 'box-open', 'Pesanan sudah diantar', 'Sudah Diantar'],
  [[careStatus.cancelAsked, careStatus.cancelUnanswered], 'question-circle', '', 'Pengajuan Pembatalan'],
  [cancelAsked, 'question-circle', '', 'Pengajuan Pembatalan Obat'],
  [[orderStatus.cancelled], 'times', 'Pesanan ditolak', 'Dibatalkan'],
  [[careStatus.cancelled], 'minus-circle', '', 'Dibatalkan'],
  [[orderStatus.finished], 'check-circle', 'Pesanan sudah diterima', 'Selesai'],
  [[careStatus.finished], 'check-circle', '', 'Selesai'],
  [[orderStatus.complaint], 'exclamation-circle', '', 'Pengajuan Komplain'],
  [[orderStatus.complaintRefused], 'times-circle', '', 'Komplain Ditolak'],
  [[orderStatus.complaintAccepted], 'check-circle', '', 'Komplain Diterima'],
  [[orderStatus.complaintReturn], 'reply-all', '', 'Pengembalian Pesanan'],
  [[orderStatus.complaintClosed], 'undo', '', 'Komplain Selesai'],
  [[orderStatus.inCart, 41], 'hand-holding-usd', '', ''],
  [[orderStatus.returned], 'reply-all', 'Pesanan diretur', ''],
  [[orderStatus.expired], 'calendar-times', '', ''],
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
