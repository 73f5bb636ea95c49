import { tglSpasi } from '#/core/format/dates';
import { pembulatan, readAmount } from '#/core/format/numbers';
import { dueOn } from '#/payment/invoiceFields';
import { type Payment, paymentTotals } from '#/payment/save/payment';
import { intialfakturdetail } from '#/sale/state';

const unused = [
  'barcode',
  'cetak',
  'history_id',
  'jmldataracikan',
  'jmldataresep',
  'jmlracikan',
  'jmlracikanmaster',
  'jmlresep',
  'jpenjualan',
  'kasidkartu',
  'namaracikan',
  'namaracikan1',
  'namaresep',
  'nip',
  'pilih',
  'pjid',
  'pjjaminan',
  'pjstatus',
  'poinracikan',
  'poinracikanmaster',
  'poinresep',
  'potanggal',
  'retotanggal',
] as const;
const empty = Object.fromEntries(unused.map((field) => [field, '']));

const whole = (value: unknown) => pembulatan(value, 0);

/** The invoice as the server stores it. */
export function invoiceModel(payment: Payment, date: Date) {
  const { fakturdetail: invoice, identitas, sale, promotion, step, wholePercents } = payment;
  const totals = paymentTotals(payment);
  const percent = wholePercents ? whole : readAmount;
  const pjtanggal = tglSpasi(date);
  const pjdeadline = tglSpasi(dueOn(invoice, date));
  return {
    ...empty,
    ...(invoice.pjjenis === 'qris' ? {} : sale.stgmembership),
    bankid: invoice.bankid,
    dokid: sale.detail.dokid,
    doknama: sale.detail.doknama,
    gudid: sale.gudang.gudid,
    hari: readAmount(invoice.durasihari),
    pjhari: readAmount(invoice.durasihari),
    jmltunai: readAmount(invoice.jmltunai),
    kasid: identitas.uid,
    uid: identitas.uid,
    kasir: identitas.nama_lengkap,
    kmbtunai: totals.change,
    kmbkartu: totals.change,
    pasid: sale.detail.pasid,
    pasnama: sale.detail.pasnama,
    pjdeadline,
    pjbiaya: whole(invoice.pjbiaya),
    pjdiskon: percent(invoice.pjdiskon),
    pjdiskontext: whole(invoice.pjdiskontext),
    pjdp: whole(invoice.pjdp),
    pjfakturpajak: invoice.pjfakturpajak,
    pjgrandtotal: whole(totals.subtotal),
    pjgrandtotal1: totals.total,
    pjjenis: invoice.pjjenis,
    pjkartu: whole(invoice.pjkartu),
    pjkartucash: whole(invoice.jmltunai),
    pjket: invoice.pjket,
    pjjaminantext: 0,
    pjnofaktur: invoice.pjnofaktur,
    pjpajak: percent(invoice.pjpajak),
    pjpajaktext: whole(totals.pajaktext),
    pjresep: sale.detail.pjresep,
    pjtanggal,
    pjtotal: whole(totals.total),
    pjtunai: invoice.pjjenis === 'qris' ? totals.total : readAmount(invoice.pjtunai),
    struk: '1',
    tgl: invoice.pjjenis === 'kredit' ? pjdeadline : pjtanggal,
    pjbulat: step > 0 ? totals.selisihPembulatan : '0',
    pjpromo: promotion.pjpromo,
    pjnominalpromo: promotion.pjnominalpromo,
    pjdiskonpromo: promotion.pjdiskonpromo,
    pjsales: sale.sales.user_id ?? '',
  };
}

/** The payment by QRIS alone: what was typed for another method stays on the screen, and out of the sale. */
export function paidByQris(payment: Payment): Payment {
  const { pjtunai, jmltunai, pjkartu, pjdp, bankid, pjket, durasihari, pjdeadline } = intialfakturdetail();
  return {
    ...payment,
    fakturdetail: { ...payment.fakturdetail, pjtunai, jmltunai, pjkartu, pjdp, bankid, pjket, durasihari, pjdeadline, pjjenis: 'qris' },
  };
}

/** What every sale's request says beside its invoice and cart. */
export const envelope = ({ identitas, sale, ts }: Payment, date: Date) => ({
  app_jenis: identitas.app_jenis,
  a: identitas.appid,
  reg: identitas.reg,
  identitaswa: { kl_id: identitas.kl_id, kl_nama: identitas.kl_nama, app_jenis: identitas.app_jenis, domain: identitas.domain },
  time: [date.getHours(), date.getMinutes(), date.getSeconds()].join(':'),
  shfid: sale.shift.shfid,
  device: 'mobile',
  ts,
});
