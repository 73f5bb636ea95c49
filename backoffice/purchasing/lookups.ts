import { BadRequest, type Handler, need } from '@backoffice/server/contract';
import type { World } from '@backoffice/server/world';
import type { Books, Paper } from '@backoffice/world/books';
import { days, papersOf } from '@backoffice/world/facts';
import { type Item, itemOf, priceRow, type Unit } from '@backoffice/world/items';
import { booksAt } from '@backoffice/world/outlets';
import { tenants } from '@backoffice/world/people';
import { dayOf, pageOf } from '@backoffice/world/report';

const caller = { a: 'filled', reg: 'filled', device: 'filled' } as const;

/** Whose books a form call means: these carry no token. */
export function booksFor(world: World, body: Record<string, string>, fields: Parameters<typeof need>[1]): Books {
  need(body, { ...caller, ...fields });
  const tenant = Object.values(tenants(world)).find(({ affid }) => affid === body.a);
  if (!tenant || tenant.app_reg !== body.reg) throw new BadRequest(`no tenant "${body.a}" in database "${body.reg}"`);
  return booksAt(world, tenant.affid);
}

const margin = (price: number, cost: number) => Math.round(((price - cost) / cost) * 10_000) / 100;

/** An item in one of its units, with the margins of its selling prices. */
export function boughtIn(books: Books, item: Readonly<Item>, unit: Unit, gudid = 1) {
  const [hrgmargin1, hrgmargin2, hrgmargin3] = unit.hrgjual.map((price) => margin(price, unit.hrgbeli));
  return { ...priceRow(books, gudid, item, unit), sodbarcode: unit.sodbarcode, hrgmargin1, hrgmargin2, hrgmargin3 };
}

export function unitOf(books: Books, sodid: number | string): [Readonly<Item>, Unit] {
  for (const item of books.items.values()) {
    const unit = item.units.find((one) => one.sodid === Number(sodid));
    if (unit) return [item, unit];
  }
  throw new BadRequest(`no unit ${sodid}`);
}

const searchItems: Handler = ({ body, world }) => {
  const books = booksFor(world, body, {
    gudid: 'filled',
    jenis: 'number',
    limit: 'number',
    'offset?': 'number',
    'sodbarcode?': 'text',
    'carimobile?': 'text',
  });
  const word = String(body.carimobile ?? '')
    .trim()
    .toLowerCase();
  const kind = body.jenis === '1' ? 'KONSINYASI' : 'NON KONSINYASI';
  const warehouse = books.warehouses.get(Number(body.gudid));
  const code = body.sodbarcode?.trim();
  // the item's own code means the unit that it is sold in
  const unitOfCode = ({ barcode, sold, units }: Readonly<Item>) =>
    barcode === code ? sold : units.find(({ sodbarcode }) => sodbarcode === code);
  const found = [...books.items.values()].filter(
    (item) =>
      item.obatjenis === kind &&
      (code === undefined ? `${item.obatkode}\n${item.obatnama}`.toLowerCase().includes(word) : unitOfCode(item)),
  );
  const from = Number(body.offset ?? 0);
  return found.slice(from, from + Number(body.limit)).map((item) => ({
    ...boughtIn(books, item, unitOfCode(item) ?? item.sold, Number(body.gudid)),
    gudid: warehouse?.gudnama,
    gudnama: warehouse?.gudnama,
  }));
};

const unitRow = ({ sodid, soid, sonama, sodhasilkonversi }: Unit) => ({ sodid, soid, sonama, sodhasilkonversi });

const context: Handler = ({ body, world }) => {
  const { warehouses, accounts, suppliers } = booksFor(world, body, { 'uid?': 'filled' });
  const data_akun_kas = [...accounts.values()].filter(({ group }) => group === 'kas' || group === 'bank');
  return {
    data_supplier: [...suppliers.values()],
    data_gudang: [...warehouses.values()],
    data_akun_kas,
    default_gudang: [...warehouses.values()].find(({ guddefault }) => guddefault),
    default_kas: data_akun_kas[0],
    // selling prices lead, on what the goods cost; none below that; in steps of a hundred
    setting_transaksi: { jual_atau_margin: '1', hpp_atau_hnaPpn: '1', margin_minus_atau_tidak: '2', stgpbfbulat: '100' },
    setting_group: { gr_sostok: 1 },
  };
};

/** Orders whose goods haven't come yet. */
function openOrders(books: Books, span?: ReturnType<typeof days>) {
  const come = new Set(papersOf(books, ['purchase']).map(({ of }) => of));
  return papersOf(books, ['order'], span).filter(({ id }) => !come.has(id));
}

const listOrders: Handler = ({ body, world }) => {
  const single = body.ponosingle !== undefined;
  const period = {
    cari: 'number',
    tanggalawal: 'filled',
    tanggalakhir: 'filled',
    limit: 'number',
    offset: 'number',
    carimobile: 'text',
  } as const;
  const books = booksFor(world, body, single ? { ponosingle: 'filled' } : period);
  const orders = openOrders(books, single ? undefined : days(dayOf(body.tanggalawal), dayOf(body.tanggalakhir)));
  const rows = orders.map(({ id, no, at, party = 0, note = '' }) => ({
    poid: id,
    pono: no,
    tgl: at.slice(0, 10),
    time: at.slice(11, 16),
    supnama: books.suppliers.get(party)?.supnama,
    poket: note,
  }));
  if (single) return rows.filter(({ pono }) => pono === body.ponosingle);
  return pageOf(rows.reverse(), { ...body, limit: Number(body.limit) }, ['pono', 'supnama', 'poket']).page;
};

const oneOrder: Handler = ({ body, world }) => {
  const books = booksFor(world, body, { id: 'filled' });
  const order = books.papers.get(Number(body.id));
  if (order?.kind !== 'order') throw new BadRequest(`no order ${body.id}`);
  return {
    data_po: { poid: order.id, pono: order.no, supid: order.party, pojenis: 'NON KONSINYASI' },
    detail_po: order.lines.map((line) => orderedLine(books, line)),
  };
};

function orderedLine(books: Books, { obatid, sodid, qty, price, total }: Paper['lines'][number]) {
  const item = itemOf(books, obatid);
  const unit = item.units.find((one) => one.sodid === sodid) ?? item.sold;
  return {
    ...boughtIn(books, item, unit),
    hrgbeli: price,
    podjumlah: qty,
    podkonversi: unit.sodhasilkonversi,
    podharga: price,
    poddiskon: 0,
    poddiskontext: 0,
    podsubtotal: total,
    podtotal: total,
    pemdonobatch: '',
    pemdoexpired: null,
  };
}

/** The next free code like the first one, whatever users have typed since. */
function nextCode([first = '', ...more]: string[]): string {
  const [, letters = '', digits = ''] = /^(\D*)(\d+)$/.exec(first) ?? [];
  const code = (number: number) => letters + String(number).padStart(digits.length, '0');
  let number = Number(digits) + 1;
  while (more.includes(code(number))) number += 1;
  return code(number);
}

const nextId = (ids: Iterable<number>) => Math.max(...ids) + 1;

const addSupplier: Handler = ({ body, world }) => {
  const { suppliers } = booksFor(world, body, { data: 'record' });
  const names = ['supkode', 'supnama', 'supalamat', 'supkota', 'suptelp', 'suphp', 'supnorek', 'supnpwp'];
  need(body.data, Object.fromEntries(names.map((name) => [name, name === 'supnama' ? 'filled' : 'text'])));
  if ([...suppliers.values()].some(({ supkode }) => supkode === body.data.supkode))
    return { status: 0, message: `Kode ${body.data.supkode} sudah digunakan.` };
  const supid = nextId(suppliers.keys());
  suppliers.set(supid, { ...body.data, supid });
  return { status: 1, message: 'berhasil' };
};

const addWarehouse: Handler = ({ body, world }) => {
  const { warehouses } = booksFor(world, body, { data: 'record' });
  const names = ['gudkode', 'gudnama', 'gudalamat', 'gudkota', 'gudtelp', 'gudhp'];
  need(body.data, Object.fromEntries(names.map((name) => [name, name === 'gudnama' ? 'filled' : 'text'])));
  if ([...warehouses.values()].some(({ gudkode }) => gudkode === body.data.gudkode))
    return { status: 0, message: `Kode ${body.data.gudkode} sudah digunakan.` };
  const gudid = nextId(warehouses.keys());
  warehouses.set(gudid, { ...body.data, gudid, guddefault: 0 });
  return { status: 1, message: 'berhasil' };
};

export const lookups: Record<string, Handler> = {
  'POST purchasing/my-data-obat/pembeliancari-obat-v2': searchItems,
  'POST purchasing/mob-pembelian/satuanview': ({ body, query, world }) =>
    itemOf(booksFor(world, body, {}), String(query.id)).units.map(unitRow),
  'POST purchasing/mob-pembelian/ubah-satuan': ({ body, world }) => {
    const books = booksFor(world, body, { sodid: 'filled' });
    return boughtIn(books, ...unitOf(books, body.sodid));
  },
  'POST purchasing/mob-pembelian/sup_akun_gud_dfkas_dfgudang': context,
  'POST purchasing/mob-pembelian/po': listOrders,
  'POST purchasing/mob-pembelian/pilih-po-v2': oneOrder,
  'POST purchasing/apsupplier/getkode': ({ body, world }) =>
    nextCode([...booksFor(world, body, {}).suppliers.values()].map(({ supkode }) => supkode)),
  'POST purchasing/apgudang/getkode': ({ body, world }) =>
    nextCode([...booksFor(world, body, {}).warehouses.values()].map(({ gudkode }) => gudkode)),
  'POST purchasing/apsupplier/create': addSupplier,
  'POST purchasing/apgudang/create': addWarehouse,
};

export const unitsAnswer = (books: Books, obatid: number | string) => ({
  status: 1,
  satuan: itemOf(books, obatid).units.map(({ sonama, sodid, soid }) => ({ obatid: Number(obatid), sonama, sodid, soid })),
});
