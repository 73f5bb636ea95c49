import { systemAlert } from '#/core/device/alert';

/** An invoice that was rounded up can't be returned. */
const msgpjbulat =
  'Faktur ini tidak bisa diretur karena ada nominal pembulatan, Jika ada kesalahan pada Faktur Ini Anda bisa melakukan Hapus Penjualan lalu melakukan Input Ulang Penjualan Obat yang Benar!\n';

/** A question that has to be answered. */
export const confirmed = (title: string, message: string, [no, yes]: [string, string] = ['Batal', 'Ya']) =>
  new Promise<boolean>((done) =>
    systemAlert(title, message, [
      { text: no, onPress: () => done(false) },
      { text: yes, onPress: () => done(true) },
    ]),
  );

/** The last question before a sale is saved. */
export const saleConfirmed = ({ selisihPembulatan }: { selisihPembulatan: number }) =>
  confirmed('Konfirmasi Penjualan', `${selisihPembulatan > 0 ? msgpjbulat : ''}Apakah Anda yakin melanjutkan proses penjualan?`);
