import { readAmount } from '#/core/format/numbers';
import type { Id } from '#/sale/types';

/** The choice that somebody without an account takes over. */
export const bukanUser = 'Bukan User';

/** What the server knows of the open shift. */
export type ShiftRecord = Partial<{
  shfid: number | null;
  shfawal: number | null;
  shfnote: string | null;
  shfuid: number | null;
  shfuser: string | null;
  shfpenjualan: number | null;
  shfreturpenjualan: number | null;
  shfpembayaranpiutang: number | null;
}>;

/** The counted cash, the totals that the server told with it, and the hand-over as it is typed. */
export const untouched = {
  saldokasir: 0,
  hslpenjualan: 0,
  rtrpenjualan: 0,
  pmbpiutang: 0,
  diserahkan: bukanUser as Id,
  nama: '',
  catatan: '',
};

export type Closing = typeof untouched;

/** What is shown and sent: the screen's own values, and the record's where it has none. */
export function closingFigures(record: ShiftRecord, closing: Closing) {
  const { saldokasir } = closing;
  const shfawal = readAmount(record.shfawal);
  const hslpenjualan = closing.hslpenjualan || readAmount(record.shfpenjualan);
  const rtrpenjualan = closing.rtrpenjualan || readAmount(record.shfreturpenjualan);
  const pmbpiutang = closing.pmbpiutang || readAmount(record.shfpembayaranpiutang);
  const pendapatan = hslpenjualan + pmbpiutang;
  const saldoAkhir = shfawal + pendapatan - rtrpenjualan;
  return {
    shfid: readAmount(record.shfid),
    shfnote: closing.catatan || record.shfnote || '',
    shfuid: (closing.diserahkan === bukanUser ? record.shfuid : Number(closing.diserahkan)) || null,
    // keyboards put a blank behind a word
    shfuser: closing.nama.trim() || record.shfuser || '',
    shfawal,
    saldokasir,
    hslpenjualan,
    rtrpenjualan,
    pmbpiutang,
    pendapatan,
    pengeluaran: rtrpenjualan,
    saldoAkhir,
    selisih: saldokasir - saldoAkhir,
    totaltransaksi: pendapatan - rtrpenjualan,
  };
}

export type ClosingFigures = ReturnType<typeof closingFigures>;

/** `updateuseronly`: 0 closes the shift, 1 hands it over. Either a user takes over or a name, never both. */
export function closingData(figures: ClosingFigures, updateuseronly: 0 | 1) {
  const { shfid, saldokasir, shfnote, shfuid, shfuser, hslpenjualan, rtrpenjualan, pmbpiutang } = figures;
  return {
    shfid,
    saldokasir,
    shfnote,
    shfuid,
    shfuser: shfuid ? null : shfuser || null,
    hslpenjualan,
    rtrpenjualan,
    pmbpiutang,
    updateuseronly,
  };
}
