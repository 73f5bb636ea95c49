import { tglSpasi } from '#/core/format/dates';
import { toCurrency } from '#/core/format/money';
import { empty } from '#/core/format/text';
import type { ActivityLogEntry } from '#/core/server/activityLog';
import { type Payment, paymentTotals } from '#/payment/save/payment';
import { getListObatLogV2 } from '#/sale/cart/prepareCart';

const money = (value: unknown) => toCurrency(value, 2);

function entry(payment: Payment, keterangan: string): ActivityLogEntry {
  const { fakturdetail: invoice, identitas, sale } = payment;
  const after = {
    'Diskon Faktur': `(${money(invoice.pjdiskon)}%) ${money(invoice.pjdiskontext)}`,
    'Pajak Faktur': `(${money(invoice.pjpajak)}%) ${money(paymentTotals(payment).pajaktext)}`,
    Biaya: money(invoice.pjbiaya),
    Obat: getListObatLogV2(sale.cart),
  };
  return {
    keterangan: `${keterangan}, Jenis : ${invoice.pjjenis.toUpperCase()}`,
    menu: 'Transaksi Apotek - Penjualan Obat',
    url: 'penjualan-obat',
    before: JSON.stringify({ '-': '' }),
    after: JSON.stringify(after),
    ip: '127.0.0.1',
    a: identitas.appid,
    uid: identitas.uid,
    reg: identitas.reg,
  };
}

const place = ({ sale: { gudang, detail } }: Payment, date: Date) =>
  `Tanggal Faktur : ${tglSpasi(date)}, Gudang : ${gudang.gudnama}${empty(detail.pjresep) ? '' : `, No. Resep ${detail.pjresep}`}`;

/** The entry without which no sale is sent. */
export const sellingEntry = (payment: Payment, date: Date) => entry(payment, `Melakukan Penjualan Obat ${place(payment, date)}`);

type Saved = { faktur: string; namapasien?: string | null; namadokter?: string | null };

export const soldEntry = (payment: Payment, date: Date, { faktur, namapasien, namadokter }: Saved) =>
  entry(
    payment,
    `Melakukan Penjualan Obat dengan No. Faktur : ${faktur}, ${place(payment, date)}` +
      (empty(namapasien) ? '' : `, Nama Pasien ${namapasien}`) +
      (empty(namadokter) ? '' : `, Nama Dokter ${namadokter}`),
  );
