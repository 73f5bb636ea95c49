import { pembulatan } from '#/core/format/numbers';
import {
  countItems,
  type Datastruk,
  getJenisPromoMember,
  paymentRows,
  receiptItems,
  receiptMoney,
  shownTotal,
} from '#/payment/print/receipt';

/** A row of the receipt on the screen. */
export type PreviewRow =
  | { kind: 'centred'; text: string }
  | { kind: 'rule'; double: boolean }
  | { kind: 'labelled'; label: string; value: string; amount?: boolean }
  | { kind: 'pair'; left: string; right: string };

const centred = (text: string | null | undefined): PreviewRow => ({ kind: 'centred', text: text ?? '' });
const labelled = (label: string, value: string): PreviewRow => ({ kind: 'labelled', label, value });
const labelledAmount = (label: string, value: unknown): PreviewRow => ({
  kind: 'labelled',
  label,
  value: receiptMoney(value),
  amount: true,
});
const pair = (left: string, right = ''): PreviewRow => ({ kind: 'pair', left, right });
const rule = (double: boolean): PreviewRow => ({ kind: 'rule', double });

export const previewRows = (datastruk: Datastruk): PreviewRow[] => {
  const { strukidentitas: outlet, strukpromo, catatanpromo } = datastruk;
  return [
    centred(outlet.kl_nama),
    centred(outlet.kl_alamat),
    centred(outlet.kl_tlp),
    centred(' '),
    ...headerRows(datastruk),
    rule(true),
    ...itemRows(datastruk),
    rule(false),
    ...summaryRows(datastruk),
    rule(true),
    ...paymentRows(datastruk).map((row) => ('text' in row ? labelled(row.label, row.text ?? '') : labelledAmount(row.label, row.amount))),
    ...(strukpromo && catatanpromo === 1 ? [centred(' '), centred(strukpromo)] : []),
  ];
};

function headerRows({ strukheader: header, username, nama_lengkap }: Datastruk): PreviewRow[] {
  const known: [string, string | null | undefined][] = [
    ['Dokter', header.doknama],
    ['Pasien', header.pasnama],
    ['NIP', header.pasrmparent],
    ['Alamat', header.pasalamat],
  ];
  return [
    labelled('Tanggal', header.pjtanggal ?? ''),
    labelled('No. Faktur', header.pjnofaktur ?? ''),
    labelled('Kasir', `${username} (${nama_lengkap})`),
    ...known.flatMap(([label, value]) => (value == null ? [] : [labelled(label, value)])),
    ...(header.pjresep === '' ? [] : [labelled('No. Resep', header.pjresep ?? '-')]),
  ];
}

const itemRows = (datastruk: Datastruk): PreviewRow[] =>
  receiptItems(datastruk).flatMap(({ name, unit, batches, price, discount }) => [
    pair(name, ` ;${unit}`),
    ...(batches === undefined ? [] : [pair(batches)]),
    ...(price ? [pair(`${price.quantity} x ${receiptMoney(price.each)}`, receiptMoney(pembulatan(price.total, 0)))] : []),
    ...(discount > 0 ? [pair(`Diskon ${receiptMoney(discount)}`)] : []),
  ]);

function summaryRows(datastruk: Datastruk): PreviewRow[] {
  const { strukdetail, strukheader: header, datastrukdetail, stkpembulatan } = datastruk;
  const count = countItems(strukdetail);
  const amounts: [string, unknown][] = [
    [getJenisPromoMember(header.pjpromo), header.pjnominalpromo],
    ['Diskon', pembulatan(header.pjdiskontext, 0)],
    ['Pajak', pembulatan(header.pjpajaktext, 0)],
    ['Biaya Kirim', header.pjbiaya],
    ['Pembulatan', stkpembulatan],
  ];
  return [
    pair(count > 1 ? `${count} items` : '1 item'),
    pair('Subtotal', receiptMoney(pembulatan(datastrukdetail.struksubtotal, 0))),
    ...amounts.flatMap(([label, amount]) => (pembulatan(amount) > 0 ? [pair(label, receiptMoney(amount))] : [])),
    pair('Total', receiptMoney(shownTotal(datastruk))),
  ];
}
