import { toCurrency } from '#/core/format/money';
import { pembulatan } from '#/core/format/numbers';
import {
  align,
  centre,
  columns,
  doubleRule,
  emptyLine,
  left,
  line,
  type PrinterCommand,
  right,
  singleRule,
} from '#/core/printing/commands';
import type { PaidRow } from '#/payment/methods';
import {
  countItems,
  type Datastruk,
  getJenisPromoMember,
  paymentRows,
  type ReceiptItem,
  receiptItems,
  receiptMoney,
} from '#/payment/print/receipt';

const labelled = columns([13, 2, 16], [left, centre, left]);
const labelledAmount = columns([13, 2, 16], [left, centre, right]);
const pair = columns([16, 15], [left, left]);
const priced = columns([16, 15], [left, right]);
const wide = columns([30], [left]);

/** The receipt on 58 mm paper. */
export function print58(datastruk: Datastruk): PrinterCommand[] {
  const { strukidentitas: outlet, strukpromo, catatanpromo } = datastruk;
  const note = strukpromo && catatanpromo === 1 ? [emptyLine, align(centre), line(strukpromo), align(left)] : [];
  return [
    align(centre),
    line(outlet.kl_nama),
    line(outlet.kl_alamat),
    line(outlet.kl_tlp),
    align(left),
    emptyLine,
    ...headerRows(datastruk),
    doubleRule,
    ...receiptItems(datastruk).flatMap(itemRows),
    singleRule,
    ...summaryRows(datastruk),
    doubleRule,
    ...paymentRows(datastruk).flatMap(paymentRow),
    ...note,
    emptyLine,
    emptyLine,
    emptyLine,
  ];
}

const filled = (rows: [label: string, value: string | null | undefined][]) =>
  rows.flatMap(([label, value]) => (value ? [labelled(label, ':', value)] : []));

const headerRows = ({ strukheader: header, username, nama_lengkap }: Datastruk) =>
  filled([
    ['Tanggal', header.pjtanggal],
    ['No. Faktur', header.pjnofaktur],
    ['Kasir', `${username} (${nama_lengkap})`],
    ['Dokter', header.doknama],
    ['Pasien', header.pasnama],
    ['NIP', header.pasrmparent],
    ['Alamat', header.pasalamat],
    ['No. Resep', header.pjresep],
  ]);

const itemRows = ({ name, unit, heads, batches, price, discount }: ReceiptItem) => [
  pair(name, `${heads ? ' ' : ''};${unit}`),
  ...(batches === undefined ? [] : [wide(batches)]),
  ...(price ? [priced(`${price.quantity} x ${receiptMoney(price.each)}`, toCurrency(price.total))] : []),
  ...(discount > 0 ? [priced(`Diskon ${toCurrency(discount)}`, '')] : []),
];

function summaryRows({ strukdetail, strukheader: header, datastrukdetail, struktotal, stkpembulatan }: Datastruk) {
  const count = countItems(strukdetail);
  const amounts: [string, unknown][] = [
    ['Subtotal', pembulatan(datastrukdetail.struksubtotal, 0)],
    ['Diskon', pembulatan(header.pjdiskontext, 0)],
    [getJenisPromoMember(header.pjpromo), header.pjnominalpromo],
    ['Pajak', pembulatan(header.pjpajaktext, 0)],
    ['Biaya Kirim', header.pjbiaya],
    ['Total', pembulatan(struktotal, 0)],
    ['Pembulatan', stkpembulatan],
  ];
  return [
    pair(`${count} ${count > 1 ? 'items' : 'item'}`, ''),
    ...amounts.flatMap(([label, amount]) => (pembulatan(amount) > 0 ? [priced(label, receiptMoney(amount))] : [])),
  ];
}

const paymentRow = (row: PaidRow) => {
  if ('text' in row) return filled([[row.label, row.text]]);
  if (row.amount == null) return [];
  return [labelledAmount(row.label, ':', row.whole ? toCurrency(row.amount) : receiptMoney(row.amount))];
};
