import type { PayoutAccount } from '#/wallet/wallet';

/** An account number in a list: only its last four characters are read by whoever looks over the shoulder. */
export const enkrip = (banknorek: string | null | undefined): string => banknorek?.replace(/.(?=.{4})/g, '*') || 'Tidak ada';

/** The account that money goes to: the bank without its legal form, and the end of the number. */
export const shownAccount = ({ banknama, banknorek }: PayoutAccount): string =>
  `${(banknama ?? '').replace(/(?:PT|TBK)[^]/g, '').trim()} *${(banknorek ?? '').slice(-4)}`;
