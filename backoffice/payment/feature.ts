import { BadRequest, type Feature, type GraphCall } from '@backoffice/server/contract';
import type { Books, Paper } from '@backoffice/world/books';
import { atCounter, papersOf } from '@backoffice/world/facts';
import { booksOf } from '@backoffice/world/outlets';
import { users } from '@backoffice/world/people';
import { uploadJson } from '@backoffice/world/uploads';

import { beginShift, closeShift, colleagues, schedules, shiftOf, shiftRow, shiftTotals } from './cashier';
import { letterheads } from './outlets';
import { qris } from './qris';
import { receiptHeader, receiptLines, takings } from './receipt';
import { saveFromFile } from './saving';

const own = (affid: string, { world, user }: GraphCall) => booksOf(world, user, affid) && affid;

function shiftView(a: string, id: number, { world, user }: GraphCall) {
  const userOf = (uid: number | null) => users(world).find((one) => one.id === String(uid));
  const books = booksOf(world, user, a);
  const shift = books.shifts.get(id);
  const names = (uid: number, next: number | null) => ({
    nama_lengkap: userOf(uid)?.name,
    username1: userOf(next)?.username,
    kl_kota: letterheads(world)[a]?.kl_kota,
  });
  return shift ? [{ ...shiftRow(books, shift), ...names(shift.uid, shift.shfuid) }] : [];
}

/** Money that came or went at the counter during a shift. */
const paidIn = (books: Books, shfid: number, wanted: Paper['kind']) =>
  books.payments.filter((payment) => {
    const paper = books.papers.get(payment.paper)!;
    return payment.shfid === shfid && paper.kind === wanted && atCounter(paper);
  });

/** Debts that were paid during a shift. */
const debtsPaid = (books: Books, shfid: number) =>
  paidIn(books, shfid, 'sale')
    .filter(({ later, method }) => later && method === 'tunai')
    .map(({ paper, at, amount }) => {
      const { no, party = 0 } = books.papers.get(paper)!;
      return { piudotanggal: at, pjnofaktur: no, pasnama: books.customers.get(party)?.pasnama, piudobayar: amount };
    });

/** What came back for money during a shift, line by line. */
const broughtBack = (books: Books, shfid: number) =>
  paidIn(books, shfid, 'sale-return').flatMap(({ paper }) => returnLines(books, books.papers.get(paper)!));

const returnLines = (books: Books, { lines, at, of = 0 }: Readonly<Paper>) =>
  lines.map(({ obatid, sodid, qty, base, price, total }) => ({
    retpjotanggal: at,
    pjnofaktur: books.papers.get(of)?.no,
    pjdnama: books.items.get(obatid)?.obatnama,
    sonama: books.items.get(obatid)?.units.find((unit) => unit.sodid === sodid)?.sonama,
    retdpjojumlah: qty,
    pjdkonversi: base / qty,
    retdpjoharga: price,
    retdpjopotongan: qty * price - total,
    retdpjototal: total,
    retpjopajak: 0,
    retpjodiskon: 0,
  }));

export default {
  Query: {
    StrukPenjualanbatchV2: ({ inputTransaksi: { affid, pjid } }, { world, user }) => {
      const books = booksOf(world, user, affid);
      const paper = books.papers.get(pjid);
      if (paper?.kind !== 'sale' || paper.state !== 'booked') throw new BadRequest(`no sale ${pjid}`);
      return {
        header: receiptHeader(world, books, paper),
        detail: receiptLines(books, paper),
        promo: 'Terima kasih, semoga lekas sembuh',
        identitas: letterheads(world)[affid],
        setting: { dataFindPrinter: [{ stgterbilang1: 1, stgpromostatus1: 1, stgexpired1: null }] },
      };
    },
    getKopMobile: ({ InputgetKopMobile: { a } }, call) => ({ status: 1, data: letterheads(call.world)[own(a, call)] }),
    getViewtutup: ({ InputgetViewtutup: { a, id } }, call) => ({ status: 1, data: shiftView(a, id, call) }),
    getViewdetail: ({ InputgetViewdetail: { a, id } }, call) => {
      const { world, user } = call;
      const books = booksOf(world, user, a);
      const sales = papersOf(books, ['sale'])
        // a clinic's bills have no place in it
        .filter((paper) => paper.shfid === id && atCounter(paper))
        .map((paper) => ({ ...receiptHeader(world, books, paper), total: paper.total, grand: takings(books, paper) }));
      return {
        status: 1,
        data: shiftView(a, id, call),
        datapenjualan: sales.filter(({ pjjenis }) => pjjenis !== 'qris'),
        dataqris: sales.filter(({ pjjenis }) => pjjenis === 'qris'),
        datapiutang: debtsPaid(books, id),
        dataretur: broughtBack(books, id),
      };
    },
    getShift: ({ InputgetShift }, call) => shiftOf(InputgetShift, call),
    cmbJadwalShift: ({ InputcmbJadwalShift: { a } }, call) => ({ status: 1, data: own(a, call) && schedules }),
    cmbUser: ({ InputcmbUser }, call) => colleagues(InputcmbUser, call),
  },
  Mutation: {
    postBukaShift: ({ InputpostBukaShift }, call) => beginShift(InputpostBukaShift, call),
    getKeuangan: ({ InputgetKeuangan }, call) => shiftTotals(InputgetKeuangan, call),
    postTutupShift: ({ InputpostTutupShift }, call) => closeShift(InputpostTutupShift, call),
  },
  routes: {
    'POST sales/sys/upload-json': uploadJson,
    'POST sales/appenjualanobat-batch/bayarpenjualan-v3': saveFromFile(false),
    'POST sales/appenjualanobat-batch/bayarpenjualan-v3-tovra': saveFromFile(true),
    ...qris.routes,
  },
  door: qris.door,
} satisfies Feature;
