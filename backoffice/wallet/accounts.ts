import { BadRequest, type Feature } from '@backoffice/server/contract';
import { part, type World } from '@backoffice/server/world';
import { booksOf } from '@backoffice/world/outlets';
import { ownTenant, type User } from '@backoffice/world/people';

import { mailCode, own, withCode } from './codes';

/** A bank account that a user's wallet is paid out to. */
type Account = {
  bankid: number;
  user_id: number;
  bankkode: string;
  banknama: string;
  bankpemilik: string;
  bankcabang: string;
  banknorek: string;
  bankstatus: number;
  bankdefault: number;
  akid: number;
};

const banks = `014 PT. BANK CENTRAL ASIA TBK.|008 PT. BANK MANDIRI (PERSERO) TBK.|002 PT. BANK RAKYAT INDONESIA (PERSERO) TBK.|
009 PT. BANK NEGARA INDONESIA (PERSERO) TBK|200 PT. BANK TABUNGAN NEGARA (PERSERO) TBK.|022 PT. BANK CIMB NIAGA TBK.|011 PT. BANK DANAMON INDONESIA TBK.|
013 PT. BANK PERMATA TBK.|451 PT. BANK SYARIAH INDONESIA TBK.|016 PT. BANK MAYBANK INDONESIA TBK.|019 PT. BANK PANIN TBK.|028 PT. BANK OCBC NISP TBK.|
426 PT. BANK MEGA TBK.|441 PT. BANK KB BUKOPIN TBK.|147 PT. BANK MUAMALAT INDONESIA TBK.|112 PT. BANK BPD DIY|113 PT. BANK JATENG|
110 PT. BANK JABAR BANTEN TBK.|111 PT. BANK DKI|114 PT. BANK JATIM TBK.|129 PT. BANK BPD BALI|213 PT. BANK BTPN TBK.|046 PT. BANK DBS INDONESIA`
  .split('|')
  .map((text) => ({ code: text.trim().slice(0, 3), name: text.trim().slice(4) }));

const nameOf = (code: string) => banks.find((bank) => bank.code === code)?.name ?? '';

/** Pay-outs have gone to these numbers, so they stay. */
export const usedNumbers = part(() => new Set(['1310009876543']));

export const accounts = part<Account[]>(() => {
  const account = (bankid: number, bankkode: string, banknorek: string, bankdefault: number, akid: number): Account => {
    const holder = { user_id: 1, bankpemilik: 'BUDI SANTOSO', bankcabang: 'Yogyakarta' };
    return { ...holder, bankid, bankkode, banknama: nameOf(bankkode), banknorek, bankstatus: 1, bankdefault, akid };
  };
  return [account(1, '014', '0081234567', 1, 11), account(2, '008', '1310009876543', 0, 12)];
});

const accountsOf = (world: World, { id }: User) => accounts(world).filter(({ user_id }) => String(user_id) === id);
const accountOf = (world: World, user: User, bankid: number) => accountsOf(world, user).find((one) => one.bankid === bankid);

const done = { status: 1, message: 'Berhasil' };
const gone = { status: 0, message: 'Rekening tidak ditemukan' };

/** What the form sends, with what the bank knows about the number. */
function checked({ bankkode, banknama, banknorek, bankcabang, akid }: Account, { name }: User) {
  if (nameOf(bankkode) !== banknama || !akid) throw new BadRequest(`no account: ${bankkode} ${banknama}, ${akid}`);
  return { bankkode, banknama, banknorek, bankcabang, akid, bankpemilik: name.toUpperCase() };
}

const isNumber = (banknorek: string) => /^\d{8,16}$/.test(banknorek);

export const bankAccounts = {
  Query: {
    bankload: ({ user_id, appid, limit, offset }, { world, user }) => {
      ownTenant(user, { affid: appid });
      const names = booksOf(world, user).accounts;
      const rows = accountsOf(world, own(user, user_id)).map((one) => ({ ...one, aknama: names.get(one.akid)?.aknama }));
      return { ...done, data: rows.slice(offset, offset + limit) };
    },
    bankCount: ({ user_id }, { world, user }) => ({ ...done, count: accountsOf(world, own(user, user_id)).length }),
    bankAllBank: ({ pencarian }) => ({ ...done, data: banks.filter(({ name }) => name.includes((pencarian ?? '').toUpperCase())) }),
    loadAkun: ({ appid, cari }, { world, user }) => {
      ownTenant(user, { affid: appid });
      const rows = [...booksOf(world, user).accounts.values()].filter(({ group }) => group === 'kas' || group === 'bank');
      return { ...done, data: rows.filter(({ aknama }) => aknama.toLowerCase().includes((cari ?? '').toLowerCase())) };
    },
  },
  Mutation: {
    bankReqOtp: ({ user_id, banknorek, validateBank }, { world, user }) => {
      if (validateBank && !isNumber(banknorek)) return { status: 0, message: 'Nomor rekening tidak ditemukan di bank tersebut' };
      return mailCode(world, own(user, user_id));
    },
    bankCekTransaksi: ({ banknorek }, { world }) => ({ ...done, pernahTransaksi: usedNumbers(world).has(banknorek) }),
    bankinsertV3: ({ kode, user_id, ...input }, { world, user }) =>
      withCode(world, own(user, user_id), kode, () => {
        const bankid = Math.max(0, ...accounts(world).map((one) => one.bankid)) + 1;
        accounts(world).push({ ...checked(input, user), user_id, bankid, bankstatus: 1, bankdefault: 0 });
        return done;
      }),
    bankupdateV3: ({ kode, user_id, bankid, ...input }, { world, user }) =>
      withCode(world, own(user, user_id), kode, () => {
        const account = accountOf(world, user, bankid);
        return account ? (Object.assign(account, checked(input, user)), done) : gone;
      }),
    bankdelete: ({ bankid, kode }, { world, user }) =>
      withCode(world, user, kode, () => {
        const account = accountOf(world, user, bankid);
        if (!account || account.bankdefault || usedNumbers(world).has(account.banknorek)) return gone;
        accounts(world).splice(accounts(world).indexOf(account), 1);
        return done;
      }),
    bankDefault: ({ user_id, bankid, kode }, { world, user }) =>
      withCode(world, own(user, user_id), kode, () => {
        if (!accountOf(world, user, bankid)) return gone;
        for (const one of accountsOf(world, user)) one.bankdefault = one.bankid === bankid ? 1 : 0;
        return done;
      }),
  },
} satisfies Feature;
