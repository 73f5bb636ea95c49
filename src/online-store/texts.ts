/** What the outlet answers for when it accepts a medicine order. */
export const consent =
  'Dengan menerima order ini saya pastikan tidak ada obat resep yang TIDAK BOLEH DIJUAL ONLINE. Maupun obat-obat lainnya yang secara UU dan aturan hukum lain tidak boleh dijual online. Dan saya secara pribadi maupun atas nama apotek saya ini siap menerima konsekuensi hukum apabila terbukti salah dalam menerima order ini.';
