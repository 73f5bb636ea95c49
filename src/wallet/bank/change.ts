import type { Answer } from '#/core/server/answer';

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
  /** What was typed for this new account before: a lost answer may have left it behind. */
  earlier?: Entry[];
};

type Entry = Pick<Change, 'dataBank' | 'banknorek'>;

export type Bank = { code: string; name: string };

/** A code that is e-mailed now counts for five hours. */
export const codeEnds = (): number => Date.now() + 5 * 3_600_000;

type Row = Partial<
  Record<'bankid' | 'bankdefault' | 'akid', number | null> & Record<'bankkode' | 'banknorek' | 'bankcabang', string | null>
>;

/** The new account, if an earlier try has made it. */
export const madeBefore = ({ earlier = [], ...change }: Change, accounts: readonly (Row | null)[]) =>
  accounts.find((one) =>
    [...earlier, change].some((entry) => one?.banknorek === entry.banknorek && one?.bankkode === entry.dataBank?.code),
  );

/** Whether the accounts are as the change wants them. */
export function isMade({ jenis, bankid, dataBank, banknorek, bankcabang, akid }: Change, accounts: readonly (Row | null)[]): boolean {
  const account = accounts.find((one) => bankid && one?.bankid === bankid);
  if (jenis === 'hapus' || !account) return jenis === 'hapus' && !account;
  if (jenis === 'set_default') return Number(account.bankdefault) === 1;
  const isSame = account.banknorek === banknorek && account.bankkode === dataBank?.code && account.akid === akid;
  return isSame && (account.bankcabang ?? '') === bankcabang;
}

export const requestFailed = 'Telah terjadi kesalahan. Silakan coba lagi.';
/** Why something wasn't done, in the server's words if it has some. */
export const reasonOf = (answer: Answer<unknown>): string => (answer.kind === 'refused' && answer.message) || requestFailed;
