import { toCurrency } from '#/core/format/money';
import { logAsUser } from '#/core/server/activityLog';

import { levels, namesOf, type PemVar, type PurchaseLine } from './purchase';

const nothing = { '-': '' };
const money = (amount: unknown) => toCurrency(amount, 2);

const lineText = (line: PurchaseLine) =>
  `${line.obatnama} - (${line.pemdonobatch} - ${line.pemdoexpired}) - ${line.jumlah} ${line.sonama}` +
  ` - (HB) ${money(line.hrgbeli)} - (HPP) ${money(line.hrgpp)}` +
  levels
    .map(
      (n) =>
        ` - (M${n}) ${money(line[`hrgmargin${n}`])} - (HJ${n}) ${money(line[`hrgjual${n}`])} - (D${n}) ${money(line[`hrgdiskon${n}`])}`,
    )
    .join('');

const invoice = ({ pemHeader, cart }: Pick<PemVar, 'pemHeader' | 'cart'>) => ({
  'Diskon Faktur': `(${pemHeader.pemodiskon}%) ${money(pemHeader.pemodiskontext)}`,
  'Pajak Faktur': `(${pemHeader.pemopajak}%) ${money(pemHeader.pemopajaktext)}`,
  Biaya: money(pemHeader.pemobiaya),
  Obat: cart.map(lineText).join(', '),
});

/** What was done to a purchase, by the number that its entry has had since the beginning. */
export const deeds = {
  1: 'Melakukan',
  2: 'Melanjutkan',
  3: 'Melakukan Pengajuan Verifikasi',
  4: 'Melakukan Pending Verifikasi',
  5: 'Melakukan Proses Verifikasi',
  6: 'Melakukan Batal Verifikasi Pembelian',
};

type Deed = {
  type: keyof typeof deeds;
  /** The purchase as it was loaded, as JSON; a new one has none. */
  pemLogBefore: string | false;
  pemLogAfter: PemVar;
};

/** What the activity log tells: who bought what from whom, and the invoice before and after. */
function purchaseEntry({ type, pemLogBefore, pemLogAfter }: Deed) {
  const { pemHeader } = pemLogAfter;
  const { supplier, warehouse, account } = namesOf(pemLogAfter);
  const paid = { TUNAI: `Tunai (${account ?? '-'})`, HUTANG: `Hutang (${pemHeader.pemodeadline})` }[pemHeader.pemojenis] ?? 'Konsinyasi';
  const after = JSON.stringify(invoice(pemLogAfter));
  const before = JSON.stringify(pemLogBefore && type > 1 ? invoice(JSON.parse(pemLogBefore) as PemVar) : nothing);
  return {
    keterangan:
      `${deeds[type]} Pembelian Obat Mobile dengan No. PO : ${pemHeader.pono || '-'}, No. Faktur : ${pemHeader.pemofaktur}` +
      `, Tanggal Faktur : ${pemHeader.pemotanggal}, Supplier : ${supplier ?? '-'}, Gudang : ${warehouse ?? '-'}, Jenis : ${paid}`,
    before: before === after ? JSON.stringify(nothing) : before,
    after,
  };
}

/** Tells the activity log of a save. No save waits for it. */
export const getLogv2 = async ({ menu, url, ...deed }: Deed & { menu: string; url: string }): Promise<void> =>
  logAsUser({ menu, url, ...purchaseEntry(deed) });
