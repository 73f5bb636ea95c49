import type { World } from '@backoffice/server/world';
import type { Books, Paper } from '@backoffice/world/books';
import { movesFor, sumOf } from '@backoffice/world/facts';
import { users } from '@backoffice/world/people';

import { amount, type SentLine, text } from './cart';

const amounts = [
  'pjdiskon',
  'pjdiskontext',
  'pjpromo',
  'pjdiskonpromo',
  'pjnominalpromo',
  'pjdp',
  'pjkartu',
  'pjkartucash',
  'pjtunai',
  'pjhari',
  'pjpajak',
  'pjpajaktext',
  'pjjaminantext',
  'pjbiaya',
];

const withSale = ({ payments }: Books, { id }: Readonly<Paper>) => payments.filter(({ paper, later }) => paper === id && !later);

/** How it was paid. */
function methodOf(books: Books, paper: Readonly<Paper>): string {
  const method = withSale(books, paper)[0]?.method;
  return paper.more?.till?.model.pjjenis ?? (paper.due ? 'kredit' : method === 'transfer' ? 'kartu' : (method ?? 'tunai'));
}

/** The cash or QRIS money that came in with a sale: on credit only the down payment. */
export const takings = (books: Books, paper: Readonly<Paper>): number =>
  sumOf(
    withSale(books, paper).filter(({ method }) => method !== 'kartu'),
    (one) => one.amount,
  );

export function receiptHeader(world: World, books: Books, paper: Readonly<Paper>) {
  const { id, at, no, uid, shfid, due, party = 0, dokid = 0, total } = paper;
  const method = methodOf(books, paper);
  const model = paper.more?.till?.model ?? { [method === 'kartu' ? 'pjkartu' : 'pjtunai']: total };
  const cashier = users(world).find((user) => user.id === String(uid));
  const { pasid, pasnama, pasalamat, pastelp, pasrm } = books.customers.get(party) ?? {};
  return {
    ...Object.fromEntries(amounts.map((name) => [name, amount(model[name])])),
    pjid: id,
    pjtanggal: at,
    pjnofaktur: no,
    pjjenis: method,
    pjdeadline: due ?? at.slice(0, 10),
    pjresep: text(model.pjresep),
    pjket: text(model.pjket),
    pjfakturpajak: text(model.pjfakturpajak),
    uid,
    shfid,
    username: cashier?.username,
    nama_lengkap: cashier?.name,
    pasid,
    pasnama,
    pasalamat,
    pastelp,
    pasrm,
    doknama: books.doctors.get(dokid)?.doknama,
    dokid: dokid || undefined,
  };
}

export function receiptLines(books: Books, paper: Readonly<Paper>) {
  const cart = paper.more?.till?.cart ?? paper.lines.map((line, at) => plainLine(books, line, at));
  const batches = movesFor(books, paper).map(({ batch }) => batch);
  return cart.map((line, at) => ({
    pjdid: at + 1,
    obatid: amount(line.obatid),
    soid: amount(line.soid),
    sonama: text(line.sonama),
    pjdnama: text(line.obatnama),
    obatnama: text(line.obatnama),
    pjdjumlah: amount(line.pjjumlah),
    pjdhargabeli: amount(line.pjhargabeli),
    pjdhpp: amount(line.pjhpp),
    pjdhargajual: amount(line.pjharga),
    hargajual: amount(line.pjtotal),
    pjdsubtotal: amount(line.pjsubtotal),
    pjddiskon: amount(line.pjdiskon),
    pjddiskontext: amount(line.pjdiskontext),
    pjdtotal: amount(line.pjtotal),
    pjdtuslah: amount(line.tuslah),
    pjdemba: amount(line.embalaser),
    pjdflax: text(line.flax),
    pjdflaxR: text(line.flaxR),
    pjdhrgid: text(line.hrgid),
    pjdnobatch: JSON.stringify([...new Set(batches.filter(({ obatid }) => obatid === amount(line.obatid)).map(({ nobatch }) => nobatch))]),
    gudid: paper.gudid,
    uid: paper.uid,
  }));
}

/** A line of a sale that no till has sent. */
function plainLine(books: Books, { obatid, sodid, qty, price, total }: Paper['lines'][number], at: number): SentLine {
  const item = books.items.get(obatid);
  const unit = item?.units.find((one) => one.sodid === sodid);
  const names = { obatid, obatnama: item?.obatnama, soid: unit?.soid, sonama: unit?.sonama, hrgid: sodid, flax: `obat${at}` };
  return { ...names, pjjumlah: qty, pjharga: price, pjsubtotal: qty * price, pjtotal: total };
}
