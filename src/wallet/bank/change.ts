/** A change of a payout account, which takes effect with the code that was e-mailed for it. */
export type Change = {
  jenis: 'tambah_ubah' | 'hapus' | 'set_default';
  /** None when an account is added. */
  bankid?: number;
  /** Until when the code counts, in milliseconds. */
  expiredTime: number;
  dataBank?: Bank;
  banknorek?: string;
  bankcabang?: string;
  akid?: number;
};

export type Bank = { code: string; name: string };

/** A code that is e-mailed now counts for five hours. */
export const codeEnds = (): number => Date.now() + 5 * 3_600_000;

export const requestFailed = 'Telah terjadi kesalahan. Silakan coba lagi.';
