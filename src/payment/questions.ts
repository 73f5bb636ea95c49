import { confirmed } from '#/core/device/alert';

/** An invoice that was rounded up can't be returned. */
const msgpjbulat =
  'Faktur ini tidak bisa diretur karena ada nominal pembulatan, Jika ada kesalahan pada Faktur Ini Anda bisa melakukan Hapus Penjualan lalu melakukan Input Ulang Penjualan Obat yang Benar!\n';

/** The last question before a sale is saved. */
export const saleConfirmed = ({ selisihPembulatan }: { selisihPembulatan: number }) =>
  confirmed('Konfirmasi Penjualan', `${selisihPembulatan > 0 ? msgpjbulat : ''}Apakah Anda yakin melanjutkan proses penjualan?`);
