import { BadRequest, type Handler, need } from '@backoffice/server/contract';
import type { Books, Line, Paper } from '@backoffice/world/books';
import { cameAt, days, papersOf, sumOf, withKey } from '@backoffice/world/facts';
import { itemOf } from '@backoffice/world/items';
import { postedBy } from '@backoffice/world/people';
import { dayOf, pageOf } from '@backoffice/world/report';
import { uploaded } from '@backoffice/world/uploads';
import { orRefusal, type Paid, post } from '@backoffice/world/writer';

import { booksFor, boughtIn, unitOf } from './lookups';

type Model = Record<string, string>;
/** A line as the app sends it: some values are numbers, most of them texts. */
type Sent = Record<string, string | number>;

declare module '@backoffice/world/books' {
  interface More {
    /** A purchase as the app has sent it. */
    purchase?: { model: Model; lines: Sent[] };
  }
}

const lineFields = {
  obatid: 'filled',
  obatkode: 'text',
  sodid: 'filled',
  soid: 'filled',
  pemdojumlah: 'number',
  pemdokonversi: 'number',
  pemdoharga: 'number',
  pemdohpp: 'number',
  pemdohnappn: 'number',
  hna_ppn: 'number',
  pemdosubtotal: 'number',
  pemdodiskon: 'number',
  pemdodiskontext: 'number',
  pemdototal: 'number',
  pemdobonusjumlah: 'number',
  pemdobonussoid: 'filled',
  bonuskonversi: 'number',
  pemdoexpired: 'filled',
  pemdonobatch: 'filled',
  batch_bonus: 'text',
  exp_bonus: 'text',
  hrgjual1: 'number',
  hrgjual2: 'number',
  hrgjual3: 'number',
  hrgmargin1: 'number',
  hrgmargin2: 'number',
  hrgmargin3: 'number',
  hrgdiskon1: 'number',
  hrgdiskon2: 'number',
  hrgdiskon3: 'number',
  pemdoid: 'text',
} as const;

const near = (one: unknown, other: number, tolerance = 1) => Math.abs(Number(one) - other) <= tolerance;
const key = (line: Sent) => `${line.obatid} ${line.sodid}`;

/** Refuses a purchase whose amounts don't fit each other. */
function check(books: Books, model: Model, lines: Sent[], sorting: Sent[]): void {
  const amount = (name: string) => Number(model[name]);
  const fault = (what: string, where: object) => {
    throw new BadRequest(`the purchase's ${what} is wrong: ${JSON.stringify(where)}`);
  };
  for (const line of lines) {
    // ids come as numbers or texts
    need(Object.fromEntries(Object.entries(line).map(([name, value]) => [name, String(value)])), lineFields);
    const [item, unit] = unitOf(books, line.sodid!);
    if (item.obatid !== Number(line.obatid) || unit.sodhasilkonversi !== Number(line.pemdokonversi)) fault('unit', line);
    const subtotal = Number(line.pemdoharga) * Number(line.pemdojumlah);
    if (!near(line.pemdosubtotal, subtotal) || !near(line.pemdototal, subtotal - Number(line.pemdodiskontext))) fault('line', line);
    dayOf(String(line.pemdoexpired));
  }
  const first = lines.filter((line, at) => lines.findIndex((one) => key(one) === key(line)) === at);
  if (first.map(key).join() !== sorting.map(key).join()) fault('sorting', sorting);
  const total = sumOf(lines, (line) => Number(line.pemdototal));
  const net = total - amount('pemodiskontext');
  if (!near(amount('pemototal'), total, lines.length)) fault('total', model);
  if (!near(amount('pemodiskontext'), (total * amount('pemodiskon')) / 100, total / 10_000 + 1)) fault('discount', model);
  // goods for nothing may be taxed all the same: that is no percentage of what they cost
  if (!near(net, 0) && !near(amount('pemopajaktext'), (net * amount('pemopajak')) / 100, total / 10_000 + 1)) fault('tax', model);
  if (!near(amount('pemograndtotal'), net + amount('pemopajaktext') + amount('pemobiaya'), 1)) fault('grand total', model);
  if (!books.suppliers.has(Number(model.supid))) fault('supplier', model);
  if (model.pemojenis === 'TUNAI' && !books.accounts.has(Number(model.akid))) fault('account', model);
}

/** What came, in base units; a bonus is a line that costs nothing. */
const goodsOf = (lines: Sent[]): Line[] =>
  lines.flatMap((line) => {
    const [obatid, sodid, size] = [line.obatid, line.sodid, line.pemdokonversi].map(Number) as [number, number, number];
    const [qty, bonus] = [Number(line.pemdojumlah), Number(line.pemdobonusjumlah)];
    const batch = { nobatch: String(line.pemdonobatch), expired: dayOf(String(line.pemdoexpired)), cost: Number(line.pemdohpp) / size };
    const bought = { obatid, sodid, qty, base: qty * size, price: Number(line.pemdoharga), total: Number(line.pemdototal), ...batch };
    const free = { nobatch: String(line.batch_bonus), expired: bonus ? dayOf(String(line.exp_bonus)) : '', cost: 0 };
    return bonus
      ? [bought, { obatid, sodid, qty: bonus, base: bonus * Number(line.bonuskonversi), price: 0, total: 0, ...free }]
      : [bought];
  });

const saveForm = {
  data: 'filled',
  sorting: 'filled',
  model: 'record',
  uid: 'filled',
  grand: 'number',
  total: 'number',
  'poid?': 'text',
  time: 'filled',
  custom: 'any',
} as const;

const over = ({ no, state }: Readonly<Paper>) => ({
  status: 0,
  message: `Faktur ${no} sudah ${state === 'void' ? 'dihapus' : 'diproses'}.`,
});

/** From which status a purchase may go to which; a new one has none. */
const ways: Record<string, number[]> = { new: [3, 4], 3: [3, 4], 4: [1, 3, 4] };

/** Stores a purchase, or books it with status 1. The same request sent twice is one purchase. */
const save =
  (form: 'new' | 'stored' | 'booking'): Handler =>
  ({ body, raw, world }) => {
    const books = booksFor(world, body, saveForm);
    postedBy(world, body);
    if (!raw.includes('custom%5B71%5D=19')) throw new BadRequest('custom[71] must be "19"');
    const model = body.model as Model;
    const [lines, sorting] = [uploaded<Sent[]>(world, body.data), uploaded<Sent[]>(world, body.sorting)];
    if (!lines || !sorting) return { status: 0, message: 'Gagal membaca data' };
    const known = withKey(books, body.data);
    if (known) return { status: 1, message: 'berhasil', pemoid: known.id };

    const before = form === 'new' ? undefined : books.papers.get(Number(model.pemoid));
    if (form !== 'new' && before?.kind !== 'purchase') throw new BadRequest(`no purchase "${model.pemoid}"`);
    const status = Number(model.pemostatus);
    if ((status === 1) !== (form === 'booking')) throw new BadRequest(`status ${status} can't be asked for here`);
    if (before?.state === 'booked' || before?.state === 'void') return over(before);
    if (!ways[before?.status ?? 'new']?.includes(status)) throw new BadRequest(`from status ${before?.status} to ${status}`);
    check(books, model, lines, sorting);
    if (numberInUse(books, model.pemofaktur!, before?.id)) return { status: 0, message: `No. Faktur ${model.pemofaktur} sudah digunakan.` };

    const total = Number(model.pemograndtotal);
    const paid: Paid[] =
      status === 1 && model.pemojenis === 'TUNAI'
        ? [
            {
              akid: Number(model.akid),
              amount: total,
              method: books.accounts.get(Number(model.akid))!.group === 'kas' ? 'tunai' : 'transfer',
            },
          ]
        : [];
    return orRefusal(() => {
      const paper = post(
        books,
        {
          id: before?.id,
          kind: 'purchase',
          state: status === 1 ? 'booked' : 'draft',
          key: body.data,
          no: model.pemofaktur!,
          at: `${dayOf(model.pemotanggal!)} ${body.time}`,
          uid: Number(body.uid),
          gudid: Number(model.gudid),
          party: Number(model.supid),
          of: Number(model.poid) || undefined,
          due: model.pemojenis === 'TUNAI' ? undefined : dayOf(model.pemodeadline!),
          lines: goodsOf(lines),
          total,
          status,
          more: { purchase: { model, lines } },
        },
        paid,
        world.now,
      );
      if (status === 1) lines.forEach((line) => setPrices(books, line));
      return { status: 1, message: 'berhasil', pemoid: paper.id };
    });
  };

const numberInUse = (books: Books, no: string, except?: number) =>
  papersOf(books, ['purchase'], undefined, ['draft', 'booked']).some((paper) => paper.no === no.trim() && paper.id !== except);

/** The unit that was bought has the prices of the purchase from now on. */
function setPrices(books: Books, line: Sent): void {
  const [item, unit] = unitOf(books, line.sodid!);
  const numbers = (name: string) => [1, 2, 3].map((level) => Number(line[`${name}${level}`])) as [number, number, number];
  const next = { ...unit, hrgbeli: Number(line.pemdoharga), hrgjual: numbers('hrgjual'), hrgdiskon: numbers('hrgdiskon') };
  const units = item.units.map((one) => (one === unit ? next : one));
  books.items.set(item.obatid, { ...item, units, sold: item.sold === unit ? next : item.sold });
}

/** A line that no phone has sent. */
function plainLine(books: Books, { obatid, sodid, qty, price, total, cost, nobatch = '', expired = '' }: Line): Sent {
  const item = itemOf(books, obatid);
  const unit = item.units.find((one) => one.sodid === sodid) ?? item.sold;
  const { hrgjual1, hrgjual2, hrgjual3, hrgmargin1 = 0, hrgmargin2 = 0, hrgmargin3 = 0 } = boughtIn(books, item, unit);
  return {
    ...{ obatid, sodid, soid: unit.soid, pemdojumlah: qty, pemdokonversi: unit.sodhasilkonversi, pemdoharga: price },
    ...{
      pemdohpp: cost === undefined ? price : cost * unit.sodhasilkonversi,
      pemdohnappn: price,
      pemdosubtotal: total,
      pemdodiskon: 0,
      pemdodiskontext: 0,
    },
    ...{ pemdototal: total, pemdobonusjumlah: 0, pemdobonussoid: unit.soid, bonuskonversi: unit.sodhasilkonversi },
    ...{ pemdonobatch: nobatch, pemdoexpired: expired, batch_bonus: '', exp_bonus: '' },
    ...{ hrgjual1, hrgjual2, hrgjual3, hrgmargin1, hrgmargin2, hrgmargin3, hrgdiskon1: 0, hrgdiskon2: 0, hrgdiskon3: 0 },
  };
}

const day = (text: unknown) => (text ? dayOf(String(text)) : null);

function storedLine(books: Books, line: Sent, pemdoid: number) {
  const [item, unit] = unitOf(books, line.sodid!);
  return {
    ...line,
    pemdoid,
    obatkode: item.obatkode,
    obatnama: item.obatnama,
    sonama: unit.sonama,
    sodhasilkonversibonus: line.bonuskonversi,
    pemdoexpired: day(line.pemdoexpired),
    pemdobonusnobatch: line.batch_bonus,
    pemdobonusexpired: day(line.exp_bonus),
    ...Object.fromEntries(
      [1, 2, 3].flatMap((level) => [
        [`pemdohj${level}`, line[`hrgjual${level}`]],
        [`pemdomargin${level}`, line[`hrgmargin${level}`]],
        [`pemdodiskon${level}`, line[`hrgdiskon${level}`]],
      ]),
    ),
  };
}

/** A purchase as the app takes it over. */
function storedPurchase(books: Books, { id, no, at, uid, gudid, party = 0, due, total, status, lines, more }: Readonly<Paper>) {
  const sent = more?.purchase;
  const [akid] = [...books.accounts.keys()];
  const plain = {
    ...{ pemojenis: due ? 'HUTANG' : 'TUNAI', akid, pemotanggal: at.slice(0, 10), pemodeadline: due ?? at.slice(0, 10) },
    ...{ pemototal: total, pemodiskon: 0, pemodiskontext: 0, pemopajak: 0, pemopajaktext: 0, pemobiaya: 0, pemograndtotal: total },
  };
  const { setting_group: _, setting_transaksi: __, ...model } = sent?.model ?? ({} as Model);
  return {
    pembelian: { ...plain, ...model, pemoid: id, pemofaktur: no, supid: party, gudid, uid, pemostatus: status },
    detail_pembelian: (sent?.lines ?? lines.map((line) => plainLine(books, line))).map((line, index) =>
      storedLine(books, line, id * 1000 + index),
    ),
  };
}

const listStored: Handler = ({ body, world }) => {
  const period = { cari: 'number', tanggalawal: 'filled', tanggalakhir: 'filled', limit: 'number', offset: 'number' } as const;
  const books = booksFor(world, body, { ...period, carimobile: 'text', 'pemostatus?': 'number' });
  const [from, to] = days(dayOf(body.tanggalawal), dayOf(body.tanggalakhir));
  const rows = papersOf(books, ['purchase'], undefined, ['draft'])
    .filter(({ status }) => status === Number(body.pemostatus ?? 3))
    .map((paper) => {
      const { id, no, party = 0, gudid, due, more } = paper;
      const entered = cameAt(paper);
      return {
        pemoid: id,
        pemofaktur: no,
        pemojenis: more?.purchase?.model.pemojenis ?? (due ? 'HUTANG' : 'TUNAI'),
        supid: party,
        supnama: books.suppliers.get(party)?.supnama,
        gudid,
        tgl: entered.slice(0, 10),
        time: entered.slice(11, 16),
        entered,
      };
    })
    .filter(({ entered }) => entered >= from && entered <= to);
  return pageOf(rows.reverse(), { ...body, limit: Number(body.limit) }, ['pemofaktur', 'supnama', 'pemojenis']).page;
};

function purchaseOf(books: Books, id: string): Readonly<Paper> {
  const paper = books.papers.get(Number(id));
  if (paper?.kind !== 'purchase') throw new BadRequest(`no purchase "${id}"`);
  return paper;
}

export const purchases: Record<string, Handler> = {
  'POST purchasing/mob-pembelian/cek': ({ body, world }) => {
    const books = booksFor(world, body, { faktur: 'filled', pemoid: 'text' });
    return { isi: numberInUse(books, body.faktur, Number(body.pemoid)) ? 1 : 0 };
  },
  'POST purchasing/mob-pembelian/create-pending': save('new'),
  'POST purchasing/mob-pembelian/update-pending': save('stored'),
  'POST purchasing/mob-pembelian/create': save('booking'),
  'POST purchasing/mob-pembelian/pending': listStored,
  'POST purchasing/mob-pembelian/pilih-pending': ({ body, world }) => {
    const books = booksFor(world, body, { pemoid: 'filled' });
    return storedPurchase(books, purchaseOf(books, body.pemoid));
  },
  'POST purchasing/mob-pembelian/hapus-pending': ({ body, world }) => {
    const books = booksFor(world, body, { pemoid: 'filled' });
    const paper = purchaseOf(books, body.pemoid);
    if (paper.state !== 'draft' || paper.status !== 3) return over(paper);
    post(books, { ...paper, state: 'void' }, [], world.now);
    return { status: 1, message: 'berhasil' };
  },
};
