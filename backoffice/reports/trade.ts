import type { GraphCall, Resolver } from '@backoffice/server/contract';
import { type Books, type Paper, sign } from '@backoffice/world/books';
import { atCounter, openBills, papersOf, plus, sumOf } from '@backoffice/world/facts';
import { booksOf } from '@backoffice/world/outlets';
import { type Asked, pageOf, report, spanOf } from '@backoffice/world/report';
import { tglSingkatID } from '#/core/format/dates';

type Input = Asked & {
  affid: string;
  /** Only bills that are due within so many days; '' for all. */
  deadline?: string;
  /** Only what was paid at once: 'TUNAI'. */
  pemojenis?: string;
};

/** Papers with what was paid of them and what is open. */
export function billsOf(books: Books, kind: Paper['kind'], { deadline, ...input }: Input, today: string) {
  const open = openBills(books);
  const paid = new Map<number, number>();
  for (const { paper, amount } of books.payments) paid.set(paper, (paid.get(paper) ?? 0) + Math.abs(amount));
  return papersOf(books, [kind], spanOf(input))
    .filter(({ due }) => !deadline || (due && due <= plus(today, Number(deadline))))
    .map((paper) => ({
      paper,
      due: paper.due ?? '',
      paid: paid.get(paper.id) ?? 0,
      open: Math.max(0, sign[kind] * (open.get(paper.id) ?? 0)),
    }));
}
type Bill = ReturnType<typeof billsOf>[number];

const purchase = (books: Books, { paper, due, paid, open }: Bill) => ({
  pemofaktur: paper.no,
  supnama: books.suppliers.get(paper.party ?? 0)?.supnama ?? '',
  deadline: due,
  jth_tempo: due,
  pemograndtotal: paper.total,
  total: paper.total,
  kekurangan: open,
  jml_bayar: paid,
});

const sale = (books: Books, { paper, due, paid, open }: Bill) => ({
  pjnofaktur: paper.no,
  pasnama: books.customers.get(paper.party ?? 0)?.pasnama ?? '',
  doknama: books.doctors.get(paper.dokid ?? 0)?.doknama ?? '',
  deadline: due,
  deadline1: due,
  grandtotal: paper.total,
  total: paper.total,
  kurang: open,
  bayar: paid,
});

type Kind<Row> = { kind: Paper['kind']; row: (books: Books, bill: Bill) => Row; search: (keyof Row)[] };
const purchases: Kind<ReturnType<typeof purchase>> = { kind: 'purchase', row: purchase, search: ['pemofaktur', 'supnama'] };
const sales: Kind<ReturnType<typeof sale>> = { kind: 'sale', row: sale, search: ['pjnofaktur', 'pasnama', 'doknama'] };

/** A report of papers of one kind; its totals by their names. */
const listOf =
  <Row extends { deadline: string }>(
    { kind, row, search }: Kind<Row>,
    totals: Record<string, keyof Row>,
    fits: (bill: Bill) => unknown = () => true,
  ): Resolver =>
  ({ inputLaporan: input }: { inputLaporan: Input }, { world, user }: GraphCall) => {
    const books = booksOf(world, user, input.affid);
    const bills = billsOf(books, kind, input, world.today).filter((bill) => fits(bill) && (input.pemojenis !== 'TUNAI' || !bill.due));
    return report(
      pageOf(
        bills.map((bill) => row(books, bill)),
        input,
        search,
      ),
      (all) => Object.fromEntries(Object.entries(totals).map(([name, key]) => [name, sumOf(all, (one) => Number(one[key]))])),
      ({ deadline }) => ({ deadline: tglSingkatID(deadline) }),
    );
  };

const isOpen = ({ open }: Bill) => open > 0;
const isPaid = ({ paid }: Bill) => paid > 0;

export const trade: Record<string, Resolver> = {
  LaporanPembelianObatV2: listOf(purchases, { grand_total: 'pemograndtotal' }),
  LaporanPembelianObatPBF: listOf(purchases, { grand_total: 'pemograndtotal' }),
  LaporanReturPembelianObatPBF: listOf({ ...purchases, kind: 'purchase-return' }, { grand_total: 'total' }),
  LaporanHutang: listOf(purchases, { kekurangan: 'kekurangan' }, isOpen),
  LaporanTagihanHutangPBF: listOf(purchases, { kekurangan: 'kekurangan' }, isOpen),
  LaporanPembayaranHutangPBF: listOf(purchases, { grand_total: 'jml_bayar' }, isPaid),

  LaporanPenjualanObatV3: listOf(sales, { totalall: 'grandtotal' }, ({ paper }) => atCounter(paper)),
  LaporanPenjualanObatPBF: listOf(sales, { totalall: 'grandtotal' }),
  LaporanReturPenjualanPBF: listOf({ ...sales, kind: 'sale-return' }, { totalall: 'grandtotal' }),
  // a clinic has a report of its own for what its patients owe
  Laporanpiutangobat2: listOf(sales, { totalkekurangan: 'kurang' }, (bill) => isOpen(bill) && bill.paper.channel !== 'clinic'),
  LaporanTagihanPiutangPBF: listOf(sales, { totalkekurangan: 'kurang' }, isOpen),
  LaporanPembayaranPiutangPBF: listOf(sales, { totalkekurangan: 'kurang', bayar: 'bayar' }, isPaid),
};
