import type { Resolver } from '@backoffice/server/contract';
import type { World } from '@backoffice/server/world';
import type { Account, Books } from '@backoffice/world/books';
import { cash, days, moved, openBills, papersOf, profit, type Span, stockValue, sumOf } from '@backoffice/world/facts';
import { booksOf, branchesOf } from '@backoffice/world/outlets';
import { users } from '@backoffice/world/people';
import { type Asked, dayOf, pageOf, spanOf } from '@backoffice/world/report';

const sum = (amounts: Iterable<number>) => sumOf(amounts, (amount) => amount);

/** A group of a statement: its heading, its accounts and their total. */
function groupOf(kode2: string, akpos: string, accounts: [name: string, amount: number][]) {
  const row = { kode: kode2, kode2, akpos };
  return [
    { ...row, urut: 0 },
    ...accounts.map(([aknama, mutasi], at) => ({ ...row, urut: 1, akid: at + 1, akkode: `${kode2}00${at + 1}`, aknama, mutasi })),
    { ...row, urut: 2, mutasi: sum(accounts.map(([, amount]) => amount)) },
  ];
}

/** What an outlet has earned (K) and spent (D). */
function results(books: Books, span: Span, aknama?: string) {
  const { income, net } = profit(books, span);
  const earned = sum(income.values());
  return [
    { aknama, aktipe: 'K', mutasi: earned },
    { aknama, aktipe: 'D', mutasi: earned - net },
  ];
}

const balance: Resolver = ({ inputLaporan: { affid, tanggalakhir } }, { world, user }) => {
  const books = booksOf(world, user, affid);
  const [, to] = days(dayOf(tanggalakhir));
  const money = cash(books, to);
  const on = (...groups: Account['group'][]) =>
    [...books.accounts.values()]
      .filter(({ group }) => groups.includes(group))
      .map(({ akid, aknama }): [string, number] => [aknama, money.get(akid)!]);
  const open = [...openBills(books, to).values()];
  const branches = branchesOf(world, affid);
  const datalabacabang = branches.flatMap((branch) => results(booksOf(world, user, branch.affid), ['', to], branch.name));
  const capital = moved(books, ['', to]).get('opening')! + sumOf(papersOf(books, ['opening'], ['', to]), ({ total }) => total);
  return {
    aktiva: [
      ...groupOf('110', 'Kas dan Bank', on('kas', 'bank', 'dompi', 'tikro')),
      ...groupOf('120', 'Piutang', [['Piutang Usaha', sum(open.filter((amount) => amount > 0))]]),
      ...groupOf('130', 'Persediaan', [['Persediaan Obat', stockValue(books, to)]]),
      ...(branches.length
        ? groupOf('140', 'Investasi', [
            ['Hak atas Laba Cabang', sumOf(datalabacabang, (row) => (row.aktipe === 'K' ? row.mutasi : -row.mutasi))],
          ])
        : []),
    ],
    kewajibandanmodal: [
      ...groupOf('210', 'Hutang', [['Hutang Usaha', -sum(open.filter((amount) => amount < 0))]]),
      ...groupOf('310', 'Modal', [['Modal Pemilik', capital]]),
      // the app adds the profits itself
      ...groupOf('330', 'Laba', [['Laba Berjalan', 0], ...(branches.length ? [['Laba Distribusi Cabang', 0] as [string, number]] : [])]),
    ],
    datalaba: results(books, ['', to]),
    datalabacabang,
  };
};

const profitAndLoss: Resolver = ({ inputLaporan: input }, { world, user }) => {
  const { income, goods, expenses, gross, net } = profit(booksOf(world, user, input.affid), spanOf(input));
  const accounts = (rows: Map<string, number>) => [...rows].map(([aknama, mutasi]) => ({ aknama, mutasi, total: mutasi }));
  const [earned, spent] = [sum(income.values()), sum(expenses.values())];
  return {
    data: accounts(income),
    data1: accounts(expenses),
    data2: [{ total: earned }],
    data3: [{ total: spent }],
    data4: { mutasi: earned },
    data5: { mutasi: spent },
    hpp: accounts(goods),
    totalhpp: sum(goods.values()),
    labakotor: gross,
    lababersih: net,
  };
};

function shiftsOf(world: World, books: Books, input: Asked) {
  const [from, to] = spanOf(input);
  const rows = [...books.shifts.values()]
    .filter(({ shfbuka }) => shfbuka >= from && shfbuka <= to)
    .map(({ uid, shfbuka, shftutup, shfakhir }) => ({
      shfbuka,
      shftutup,
      shfakhir,
      username: users(world).find(({ id }) => id === String(uid))?.username ?? '',
    }));
  return pageOf(rows, input, ['username']);
}

export const finance: Record<string, Resolver> = {
  LaporanKeuanganNeracaUmumv2: balance,
  LaporanKeuanganLabarugiv4: profitAndLoss,
  LaporanGantishift: ({ inputLaporan }, { world, user }) => ({
    status: 1,
    datalap: shiftsOf(world, booksOf(world, user, inputLaporan.affid), inputLaporan).page,
  }),
  LaporanGantishiftcount: ({ inputLaporan }, { world, user }) => ({
    status: 1,
    datacount: sumOf(shiftsOf(world, booksOf(world, user, inputLaporan.affid), inputLaporan).all, ({ shfakhir }) => shfakhir),
  }),
};
