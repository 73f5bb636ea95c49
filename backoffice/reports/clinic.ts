import type { Resolver } from '@backoffice/server/contract';
import type { Books, Paper } from '@backoffice/world/books';
import { days, papersOf, sumOf } from '@backoffice/world/facts';
import { itemOf } from '@backoffice/world/items';
import { booksOf } from '@backoffice/world/outlets';
import { ownTenant } from '@backoffice/world/people';
import { type Asked, pageOf, spanOf } from '@backoffice/world/report';
import { tglSingkatID } from '#/core/format/dates';

import { billsOf } from './trade';

type Found<Row> = { all: Row[]; page: Row[] };

/** A list, and its count with a total over all rows: how many there are, unless told. */
function counted<Row>(
  [list, rowsField, count]: [list: string, rowsField: string, count: string],
  find: (books: Books, input: Asked) => Found<Row>,
  total: (all: Row[]) => object = (all) => ({ datacount: all.length }),
): Record<string, Resolver> {
  return {
    [list]: ({ inputLaporan: input }, { world, user }) => ({ status: 1, [rowsField]: find(booksOf(world, user, input.affid), input).page }),
    [count]: ({ inputLaporan: input }, { world, user }) => ({ status: 1, ...total(find(booksOf(world, user, input.affid), input).all) }),
  };
}

const personOf = (books: Books, { pasid, dokid }: { pasid?: number; dokid?: number }) => {
  const { pasnama = '', pasrm = '' } = books.customers.get(pasid ?? 0) ?? {};
  return { pasnama, pasrm, doknama: books.doctors.get(dokid ?? 0)?.doknama ?? '' };
};

const billOf = (books: Books, paper: Readonly<Paper>) => ({
  pemid: paper.id,
  pemtanggal: paper.at,
  pemnofaktur: paper.no,
  total: paper.total,
  ...personOf(books, { pasid: paper.party, dokid: paper.dokid }),
});

const clinicBills = (books: Books, input: Asked) => papersOf(books, ['sale'], spanOf(input)).filter(({ channel }) => channel === 'clinic');

/** What doctors got for their services, and what they gave back of it. */
function fees(books: Books, input: Asked) {
  const returns = papersOf(books, ['sale-return']);
  return clinicBills(books, input).flatMap((paper) =>
    paper.lines.flatMap(({ obatid, fee }) => {
      if (!fee) return [];
      const back = returns.filter(({ of }) => of === paper.id).flatMap(({ lines }) => lines.filter((line) => line.obatid === obatid));
      return [
        {
          ...billOf(books, paper),
          bianama: itemOf(books, obatid).obatnama,
          dpemfeedoktertext: fee,
          dpemretfeedoktertext: back.length ? sumOf(back, (line) => line.fee ?? 0) : null,
        },
      ];
    }),
  );
}

const sumTotal = (all: { total: number }[]) => ({ datacount: sumOf(all, ({ total }) => total) });

/** The appointments of a time: a doctor's own; all of them for who is none. */
const appointments = (books: Books, [from, to]: readonly [string, string], doctor = 0) =>
  [...books.visits.values()]
    .filter(({ appointed, dokid }) => appointed && appointed >= from && appointed <= to && (!doctor || dokid === doctor))
    .map((visit) => ({
      ...personOf(books, visit),
      janid: visit.kunid,
      jantanggal: visit.appointed!,
      janketerangan: visit.note,
      janstatus: visit.status === 'booked' ? 1 : 3,
      pasjk: books.customers.get(visit.pasid)?.pasjk ?? '',
    }));

export const clinic: Record<string, Resolver> = {
  ...counted(['Laporanregistrasipasien', 'dataregistrasi', 'Laporanregistrasipasiencount'], (books, input) => {
    const [from, to] = spanOf(input);
    const rows = [...books.customers.values()].filter(({ pastglreg }) => pastglreg >= from.slice(0, 10) && pastglreg <= to);
    return pageOf(rows, input, ['pasrm', 'pasnama', 'pasalamat']);
  }),
  ...counted(['Laporantransaksikunjungan', 'datakunjungan', 'Laporankunjungancount'], (books, input) => {
    const [from, to] = spanOf(input);
    const rows = [...books.visits.values()]
      .filter(({ at }) => at && at >= from && at <= to)
      .map((visit) => ({
        ...personOf(books, visit),
        kuntgl: visit.at!.slice(0, 16),
        polnama: books.polis.get(visit.polid)?.polnama ?? '',
      }));
    return pageOf(rows, input, ['pasrm', 'polnama', 'doknama']);
  }),
  ...counted(
    ['Laporanpembayarankasir', 'datapembayaran', 'Laporanpembayarankasircount'],
    (books, input) =>
      pageOf(
        clinicBills(books, input).map((paper) => billOf(books, paper)),
        input,
        ['pemnofaktur', 'pasnama', 'doknama'],
      ),
    sumTotal,
  ),
  ...counted(
    ['KlLappenjualanobat2', 'datalap', 'KlLappenjualanobatcount2'],
    (books, input) => {
      const rows = clinicBills(books, input).flatMap((paper) => {
        const goods = paper.lines.filter(({ obatid }) => itemOf(books, obatid).obatjenis !== 'JASA');
        return goods.length ? [{ ...billOf(books, paper), total: sumOf(goods, ({ total }) => total) }] : [];
      });
      return pageOf(rows, input, ['pemnofaktur', 'pasnama', 'doknama']);
    },
    sumTotal,
  ),
  ...counted(['KlLapjanjidokter', 'datalap', 'KlLapjanjidoktercount'], (books, input) =>
    pageOf(appointments(books, spanOf(input)), input, ['doknama', 'pasnama', 'janketerangan']),
  ),
  ...counted(
    ['KlLaptagihanjaminan', 'datalap', 'KlLaptagihanjaminancount'],
    (books, input) => {
      const rows = clinicBills(books, input).flatMap((paper) => {
        const { guarantor, total } = paper;
        return guarantor ? [{ ...billOf(books, paper), katnama: guarantor.katnama, pemnojaminan: guarantor.number, pemtunai: total }] : [];
      });
      return pageOf(rows, input, ['pemnofaktur', 'pasnama', 'pemnojaminan', 'katnama']);
    },
    sumTotal,
  ),
  ...counted(
    ['KlLappendapatanpetugasmedis', 'datalap', 'KlLappendapatanpetugasmediscount'],
    (books, input) => pageOf(fees(books, input), input, ['doknama', 'pemnofaktur', 'bianama']),
    (all) => ({
      datacount: sumOf(all, (row) => row.dpemfeedoktertext),
      datacountmin: sumOf(all, (row) => row.dpemretfeedoktertext ?? 0),
    }),
  ),
  KlLappiutangobatNew: ({ inputLaporan: input }, { world, user }) => {
    const books = booksOf(world, user, input.affid);
    const rows = billsOf(books, 'sale', input, world.today)
      .filter(({ paper, open }) => paper.channel === 'clinic' && open > 0)
      .map(({ paper, due, open }) => ({
        ...billOf(books, paper),
        deadline: due,
        tanggaldeadline: tglSingkatID(due),
        dead: due,
        kekurangan: open,
      }));
    const { all, page } = pageOf(rows, input, ['pemnofaktur', 'pasnama']);
    return { status: 1, datalap: page, datacount: sumOf(all, ({ kekurangan }) => kekurangan) };
  },
  loadJanjiDokter: ({ a, reg, tgldari, tglsampai, cari, dokid, limit, offset }, { world, user }) => {
    ownTenant(user, { affid: a, reg });
    const rows = appointments(booksOf(world, user), days(tgldari, tglsampai), dokid);
    const { page } = pageOf(rows, { filter: cari, limit, offset: offset ?? 0 }, ['pasnama', 'pasrm', 'janketerangan']);
    return { status: page.length ? 1 : 0, message: page.length ? 'ok' : 'Tidak ada data', data: page };
  },
  dashboardDokter: ({ a, reg, tgl, dokid }, { world, user }) => {
    ownTenant(user, { affid: a, reg });
    const books = booksOf(world, user);
    const today = [...books.visits.values()].filter((visit) => visit.at?.startsWith(tgl));
    const dataKun = [...books.polis.values()].map(({ polid, polnama }) => {
      const queue = today.filter((visit) => visit.polid === polid);
      const now = queue.findIndex(({ status }) => status === 'served') + 1;
      return {
        polid: String(polid),
        polnama,
        jumantrian: queue.filter(({ status }) => status === 'waiting').length,
        antrianskrg: now ? String(now).padStart(3, '0') : '',
      };
    });
    return { status: 1, message: 'ok', data: [{ dataJan: [{ jumjanji: appointments(books, days(tgl), dokid).length }], dataKun }] };
  },
};
