/** What the sale's editors ask and warn; `fill` puts the names in. */
export const replacer = { obatnama: '##obatnama##', stok: '##stok##', satuan: '##satuan##' };

export const hdr = {
  save: 'Konfirmasi perubahan transaksi',
  delete: 'Konfirmasi perubahan transaksi',
  warn: 'Peringatan',
};

export const msg = {
  save: 'Apakah anda yakin untuk melakukan perubahan pada penjualan obat (##obatnama##)?',
  delete: 'Apakah anda yakin akan menghapus item (##obatnama##)?',
  back: 'Apakah anda yakin tidak menyimpan perubahan?',
  overStok: 'Stok tidak mencukupi (##obatnama##)!',
  useAllStok: 'Apakah anda yakin akan menggunakan semua stok (##obatnama##)?',
  removeOnCart: 'Apakah anda yakin akan menghapus (##obatnama##) dari keranjang?',
  failGetHrg: 'Gagal mengambil informasi harga satuan ##satuan##!',
  failAdd:
    'Gagal menambahkan (##obatnama##) ke keranjang!\nPastikan anda terhubung dijaringan yang stabil\nSilakan coba beberapa saat lagi.',
  percentageMax: 'Persentase diskon tidak boleh lebih dari 100%!',
  percentageMin: 'Persentase diskon tidak boleh kurang dari 0%!',
  qtyMin: 'Jumlah tidak boleh kurang dari 0!',
  lockDiskon: 'Apakah anda yakin akan mengunci diskon?',
};

export function fill(text: string, names: Partial<Record<keyof typeof replacer, string | number | null>>): string {
  return text.replace(/##(obatnama|stok|satuan)##/g, (_, name: keyof typeof replacer) => String(names[name] ?? ''));
}

export const removedFromCart = (obatnama: string | null) => `Obat ${obatnama ?? ''} telah dihapus dari keranjang.`;

export const unitTaken = (obatnama: string | null, sonama: string | null) =>
  `Obat ${obatnama ?? ''} dengan satuan ${sonama ?? ''} sudah ada didalam keranjang.`;
