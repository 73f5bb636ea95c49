import { BadRequest, type Feature, type GraphCall, need } from '@backoffice/server/contract';
import { part } from '@backoffice/server/world';
import type { Account, Books, Paper, Payment } from '@backoffice/world/books';
import { cash, days } from '@backoffice/world/facts';
import { booksOf } from '@backoffice/world/outlets';
import { ownTenant, users } from '@backoffice/world/people';
import { pageOf } from '@backoffice/world/report';
import { nextNo, post } from '@backoffice/world/writer';

import { accounts, bankAccounts, usedNumbers } from './accounts';
import { mailCode, mailedCode, own, withCode } from './codes';

const terms = { biayaPenarikan: 5_000, minimalPenarikan: 50_000 };

/** By user, the payouts that the bank hasn't carried out yet. */
const underWay = part<Set<string>>(() => new Set());

const accountsIn = (books: Books, group: Account['group']) =>
  [...books.accounts.values()].filter((one) => one.group === group).map(({ akid }) => akid);

type Entry = { payment: Readonly<Payment>; paper: Readonly<Paper>; saldo: number; no: string; note: string };

/** What came to the accounts of a kind and left them, the latest first. */
function entriesOf(books: Books, group: Account['group']): Entry[] {
  const mine = accountsIn(books, group);
  let saldo = 0;
  return books.payments
    .filter(({ akid }) => mine.includes(akid))
    .toSorted((one, other) => one.at.localeCompare(other.at))
    .map((payment) => {
      const paper = books.papers.get(payment.paper)!;
      saldo += payment.amount;
      const names = { sale: 'Penjualan online', transfer: 'Penarikan ke rekening bank' } as Partial<Record<Paper['kind'], string>>;
      return { payment, paper, saldo, no: paper.no, note: paper.note ?? paper.account ?? names[paper.kind] ?? 'Transaksi' };
    })
    .reverse();
}

type Asked = { uid: number; jenis: number; cari: string; tgldari: string; tglsampai: string; limit: number; offset: number };

function ledger(group: Account['group'], kindOf: (entry: Entry) => number, asked: Asked, { world, user }: GraphCall) {
  own(user, asked.uid);
  const [from, to] = days(asked.tgldari, asked.tglsampai);
  const rows = entriesOf(booksOf(world, user), group)
    .map((entry) => ({ ...entry, kind: kindOf(entry) }))
    .filter(({ payment: { at }, kind }) => at >= from && at <= to && (!asked.jenis || kind === asked.jenis));
  const { page } = pageOf(rows, { ...asked, filter: asked.cari }, ['no', 'note']);
  return page.map(({ payment: { at, amount }, saldo, no, note, kind }) => ({
    at,
    no,
    note,
    saldo,
    kind,
    debit: Math.max(amount, 0),
    credit: Math.max(-amount, 0),
  }));
}

/** 3 came in, 2 was paid out to a bank, 4 was spent. */
const walletKind = ({ payment: { amount }, paper }: Entry) => (amount > 0 ? 3 : paper.kind === 'transfer' ? 2 : 4);
/** 3 was earned, 2 was spent, 1 came back. */
const coinKind = ({ payment: { amount }, paper }: Entry) => (amount < 0 ? 2 : paper.account?.startsWith('Pengembalian') ? 1 : 3);

const busy = { status: 0, message: 'Penarikan sebelumnya masih diproses' };

function payOut(text: string, { world, user }: GraphCall) {
  const asked = JSON.parse(text);
  need(asked, {
    jumlahTarik: 'number',
    jumlahMasuk: 'number',
    bankpemilik: 'filled',
    banknorek: 'filled',
    banknama: 'filled',
    bankkode: 'filled',
    tgl_penarikan: 'filled',
    userid: 'number',
    a: 'filled',
    kode: 'filled',
  });
  ownTenant(own(user, asked.userid), { affid: asked.a });
  return withCode(world, user, asked.kode, () => {
    const { jumlahTarik, jumlahMasuk, banknorek, bankkode } = asked;
    const { biayaPenarikan, minimalPenarikan } = terms;
    const books = booksOf(world, user);
    const [wallet, bank] = (['dompi', 'bank'] as const).map((group) => accountsIn(books, group)[0]!) as [number, number];
    // whether another one is under way is for the app to ask before: here it isn't looked at again
    if (jumlahMasuk !== jumlahTarik - biayaPenarikan || jumlahMasuk < minimalPenarikan)
      throw new BadRequest(`${jumlahTarik} less the fee is not ${jumlahMasuk}, or too little`);
    if (jumlahTarik > cash(books).get(wallet)!) return { status: 0, message: 'Saldo tidak mencukupi' };
    if (!accounts(world).some((one) => String(one.user_id) === user.id && one.banknorek === banknorek && one.bankkode === bankkode))
      return { status: 0, message: 'Rekening tujuan tidak ditemukan' };
    const paper = { state: 'booked', at: world.now, uid: Number(user.id), lines: [] } as const;
    const moved = (akid: number, amount: number) => ({ akid, amount, method: 'transfer' as const });
    const no = nextNo(books, 'TD', world.now);
    post(books, { ...paper, kind: 'transfer', no, total: 0 }, [moved(wallet, -jumlahTarik), moved(bank, jumlahTarik)]);
    const fee = { kind: 'expense', account: 'Biaya Penarikan Dompi', no: nextNo(books, 'BD', world.now), total: biayaPenarikan } as const;
    post(books, { ...paper, ...fee }, [moved(bank, biayaPenarikan)]);
    underWay(world).add(user.id);
    usedNumbers(world).add(banknorek);
    return { status: 1, message: 'Penarikan berhasil dibuat' };
  });
}

const userNamed = (world: GraphCall['world'], username: string) => users(world).find((user) => user.username === username)!;

export default {
  Query: {
    ...bankAccounts.Query,
    dompetRiwayat: (asked, call) => ({
      status: 1,
      message: 'ok',
      data: ledger('dompi', walletKind, asked, call).map(({ at, no, note, saldo, kind, debit, credit }) => ({
        djdebit: debit,
        djkredit: credit,
        jrltanggal: at,
        jrlno: no,
        jrlketerangan: note,
        saldo,
        djjenis: kind,
      })),
    }),
    RiwayatTikro: (asked, call) => ({
      status: 1,
      message: 'ok',
      data: ledger('tikro', coinKind, asked, call).map(({ at, no, note, saldo, kind, debit, credit }) => ({
        debit,
        kredit: credit,
        tanggal: at,
        no,
        keterangan: note,
        saldo,
        jenis: kind,
      })),
    }),
    penarikanDompiGet: () => terms,
  },
  Mutation: {
    ...bankAccounts.Mutation,
    penarikanDompiCek: ({ userid }, { world, user }) =>
      underWay(world).has(own(user, userid).id) ? busy : { status: 1, message: 'Penarikan dapat dilakukan' },
    penarikanDompiReqOtp: ({ a, userid }, { world, user }) => {
      ownTenant(user, { affid: a });
      return mailCode(world, own(user, userid));
    },
    penarikanDompiCreate: ({ compressParams }, call) => payOut(compressParams, call),
  },
  door: {
    /** mailed-code { username: 'budi' } */
    'mailed-code': ({ username }: { username: string }, { world }) => mailedCode(world, userNamed(world, username)),
    /** paid-out { username: 'budi' }: the bank has carried it out */
    'paid-out': ({ username }: { username: string }, { world }) => void underWay(world).delete(userNamed(world, username).id),
  },
} satisfies Feature;
