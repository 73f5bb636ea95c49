import { confirmed, systemAlert } from '#/core/device/alert';
import { methods } from '#/payment/methods';
import type { SaleTotals } from '#/sale/cart/totals';
import type { Invoice } from '#/sale/types';

/** An invoice that was rounded up can't be returned. */
const msgpjbulat =
  'Faktur ini tidak bisa diretur karena ada nominal pembulatan, Jika ada kesalahan pada Faktur Ini Anda bisa melakukan Hapus Penjualan lalu melakukan Input Ulang Penjualan Obat yang Benar!\n';

/** Whether the sale may be saved as it is paid, the cashier's word included. */
export async function saleConfirmed({ fakturdetail, totals }: { fakturdetail: Invoice; totals: SaleTotals }): Promise<boolean> {
  const trouble = methods[fakturdetail.pjjenis].trouble(fakturdetail, totals.total);
  if (trouble && !trouble.question) {
    systemAlert(trouble.title, trouble.message);
    return false;
  }
  if (trouble && !(await confirmed(trouble.title, trouble.message))) return false;
  const notice = totals.selisihPembulatan > 0 ? msgpjbulat : '';
  return confirmed('Konfirmasi Penjualan', `${notice}Apakah Anda yakin melanjutkan proses penjualan?`);
}
