type Code = number | string | null | undefined;

const icons: [string, number[]][] = [
  ['hand-holding-usd', [0, 20, 41]],
  ['times', [2]],
  ['check-circle', [3, 32, 50]],
  ['clock', [6, 7, 43]],
  ['history', [8, 9]],
  ['box', [10, 12]],
  ['handshake', [11]],
  ['shipping-fast', [13]],
  ['box-open', [14]],
  ['reply-all', [15, 33]],
  ['question-circle', [16, 17, 18, 19, 46, 47]],
  ['calendar-times', [21, 45]],
  ['exclamation-circle', [30]],
  ['times-circle', [31]],
  ['undo', [34]],
  ['exclamation-triangle', [42]],
  ['calendar-check', [44]],
  ['minus-circle', [48]],
  ['business-time', [49]],
];

const captions: [string, number[]][] = [
  ['Pesanan ditolak', [2]],
  ['Pesanan sudah diterima', [3]],
  ['Menunggu konfirmasi', [6, 7]],
  ['Pesanan Sedang diproses', [8, 9]],
  ['Pesanan siap diambil', [10]],
  ['Pesanan sudah diambil', [11]],
  ['Pesanan siap diantar', [12]],
  ['Pesanan sedang diantar', [13]],
  ['Pesanan sudah diantar', [14]],
  ['Pesanan diretur', [15]],
];

const find = (table: [string, number[]][], code: Code) =>
  code == null ? '' : (table.find(([, codes]) => codes.includes(Number(code)))?.[0] ?? '');

/** The FontAwesome 5 icon of an online order's status. */
export const statusIcon = (code: Code): string => find(icons, code);
export const statusCaption = (code: Code): string => find(captions, code);

/** The statuses of orders placed with wholesalers. */
export const listStatusPbf = [
  { icon: 'clock', text: 'Menunggu Konfirmasi', popstatus: [1] },
  { icon: 'hand-holding-usd', text: 'Menunggu Pembayaran', popstatus: [2] },
  { icon: 'times', text: 'Pesanan Ditolak', popstatus: [3] },
  { icon: 'history', text: 'Pembayaran Berhasil', popstatus: [4] },
  { icon: 'minus-circle', text: 'Pesanan Dibatalkan', popstatus: [5] },
  { icon: 'shipping-fast', text: 'Pesanan Sedang Dikirim', popstatus: [6] },
  { icon: 'box-open', text: 'Pesanan Sudah Dikirim', popstatus: [7] },
  { icon: 'check-circle', text: 'Pesanan Selesai', popstatus: [8] },
  { icon: 'box-open', text: 'Pengajuan Retur', popstatus: [9] },
  { icon: 'box', text: 'Pesanan Siap Dikirim', popstatus: [10] },
  { icon: 'times', text: 'Verifikasi OTP', popstatus: [11] },
];

const statusPbf = (code: Code) => listStatusPbf.find((status) => status.popstatus.includes(Number(code)));
export const getStatusIconPbf = (code: Code): string => statusPbf(code)?.icon ?? '';
export const getStatusCaptionPbf = (code: Code): string => statusPbf(code)?.text ?? '';
