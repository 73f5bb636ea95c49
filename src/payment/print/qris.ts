import dayjs from 'dayjs';

import { align, centre, emptyLine, line, picture, type PrinterCommand, text } from '#/core/printing/commands';

/** The code of a waiting QRIS payment, for a customer who scans it from paper. `base64QRCODE` is its picture. */
export const printQris = ({ pjnofaktur, base64QRCODE }: { pjnofaktur: string; base64QRCODE: string }): PrinterCommand[] => [
  align(centre),
  line('Silakan Scan QRIS Untuk'),
  text('Melakukan Pembayaran'),
  emptyLine,
  text(`${pjnofaktur} ${dayjs().locale('en').format('DD MMM YY HH:mm:ss')}`),
  emptyLine,
  picture(base64QRCODE),
  emptyLine,
  emptyLine,
  emptyLine,
];
