import { BadRequest, type GraphCall, type Resolver } from '@backoffice/server/contract';
import { part } from '@backoffice/server/world';
import type { Batch, Books, Line } from '@backoffice/world/books';
import { batchesOf, left, plus, stockOf, sumOf } from '@backoffice/world/facts';
import { type Item, itemOf } from '@backoffice/world/items';
import { booksOf } from '@backoffice/world/outlets';
import { ownTenant } from '@backoffice/world/people';
import { inUnits, pageOf } from '@backoffice/world/report';
import { nextNo, post, Refused } from '@backoffice/world/writer';

/** A batch in one unit, as the phone saw (`stok`) and found it. */
type Counted = Record<'mshid' | 'obatid' | 'gudid' | 'sodid' | 'stok', string | number> & { stoknyata: string };

/** The counts that were checked, by the name that their saving has to give. */
const checked = part<Map<string, Counted[]>>(() => new Map());

const told = (message: string) => [{ message }];
const kinds: Record<string, Item['obatjenis']> = { NONKONSINYASI: 'NON KONSINYASI', KONSINYASI: 'KONSINYASI' };

const findItems: Resolver = ({ inputUtils: input }, { world, user }) => {
  const books = booksOf(world, user, input.affid);
  const text = input.bc?.[0];
  if (!text) return { status: 0, errors: told('Masukkan barcode /  Nama obat') };
  const gudid = Number(input.gudid);
  if (!books.warehouses.has(gudid)) return { status: 0, errors: told('Silakan pilih gudang terlebih dahulu') };
  const row = (item: Readonly<Item>) => {
    const { sodid, soid, sonama, sodbarcode, sodhasilkonversi } = item.sold;
    const sold = { sodid, soid, sonama, sodbarcode, sodhasilkonversi, mutkonversi: sodhasilkonversi };
    const stok = stockOf(books, item.obatid, gudid);
    return { ...item, ...inUnits(item, stok), ...sold, gudid, stok, sodbarcode1: item.units[0]!.sodbarcode };
  };
  const goods = [...books.items.values()].filter(({ obatjenis }) => obatjenis === kinds[input.obatjenis]);
  const exact = goods.find(({ units }) => units.some(({ sodbarcode }) => sodbarcode === text));
  if (exact) return { status: 1, Items: [row(exact)] };
  const { all, page } = pageOf(goods, { ...input, filter: text }, ['obatnama', 'obatkode']);
  return all.length ? { status: 2, Items: page.map(row) } : { status: 0, errors: told(`Obat "${text}" tidak ditemukan`) };
};

/** A batch in all units of its item: sodid1, stok1 ... are those of the smallest. */
function batchRow(books: Books, batch: Readonly<Batch>) {
  const item = itemOf(books, batch.obatid);
  const perUnit = item.units.flatMap(({ sodid, soid, sodurut, sodbarcode, sodhasilkonversi }, at) =>
    Object.entries({ sodid, soid, sodurut, sodbarcode, sodhasilkonversi, kon: sodhasilkonversi }).map(([name, value]) => [
      `${name}${at + 1}`,
      value,
    ]),
  );
  const stok = left(batch);
  return {
    ...item,
    ...Object.fromEntries(perUnit),
    ...inUnits(item, stok, true),
    stok,
    gudid: batch.gudid,
    gudnama: books.warehouses.get(batch.gudid)!.gudnama,
    mshid: batch.mshid,
    mshhpp: batch.cost,
    mshnobatch: batch.nobatch || null,
    mshtglexpired: batch.expired || null,
    mshstatus_batch: 1,
  };
}

const findBatches: Resolver = ({ inputUtils: input }, { world, user }) => {
  const books = booksOf(world, user, input.affid);
  const { obatid } = itemOf(books, input.obatid);
  const all = batchesOf(books, { obatid, gudid: Number(input.gudid) });
  // nobody looks for batches that were sold out long ago
  const month = plus(world.today, -30);
  const open = all.filter((batch) => left(batch) || (batch.moves.at(-1)?.at ?? '') > month);
  return { status: 1, Items: (open.length ? open : all.slice(-1)).map((batch) => batchRow(books, batch)) };
};

const byBatch = (cart: Counted[]) =>
  [...new Set(cart.map(({ mshid }) => Number(mshid)))].map((id) => [id, cart.filter(({ mshid }) => Number(mshid) === id)] as const);

const check: Resolver = ({ inputUtils: input }, { world, user }) => {
  const books = booksOf(world, user, input.affid);
  const cart: Counted[] = input.cart ?? [];
  if (!cart.length || cart.some(({ stoknyata }) => !/^\d+(\.\d+)?$/.test(stoknyata))) throw new BadRequest('a count needs numbers');
  const Items = byBatch(cart).map(([mshid, counted]) => {
    const batch = batchesOf(books, { obatid: Number(input.obatid), gudid: Number(input.gudid) }).find((one) => one.mshid === mshid);
    if (!batch) throw new BadRequest(`no batch ${mshid} in warehouse ${input.gudid}`);
    const { units } = itemOf(books, batch.obatid);
    const found = counted.map(({ sodid, stoknyata }) => [
      `stoknyata${units.findIndex((unit) => unit.sodid === Number(sodid)) + 1}`,
      Number(stoknyata),
    ]);
    return { ...batchRow(books, batch), ...Object.fromEntries(found) };
  });
  const file_name = `stokopname_${input.affid}_${input.uid}_${checked(world).size + 1}.json`;
  checked(world).set(file_name, cart);
  return { status: 1, file_name, Items, ItemsValidasi: Items };
};

/** The difference to what the phone saw is booked. */
function save({ inputUtils: input }: { inputUtils: Record<string, never> }, { world, user }: GraphCall) {
  const { affid, filename, limit, klid, cart: sent, obatjenis, uid } = input as Record<string, unknown>;
  const { kl_id } = ownTenant(user, { affid: String(affid) });
  const consigned = obatjenis === 'KONSINYASI';
  if (consigned ? sent || klid !== 0 : !sent || klid !== Number(kl_id))
    throw new BadRequest('cart and klid go with the regular count only');
  const cart = checked(world).get(String(filename));
  if (!cart) throw new BadRequest(`no count was checked as "${String(filename)}"`);
  const books = booksOf(world, user);
  const lines = byBatch(cart).map(([mshid, counted]): Line => {
    const { obatid, units } = itemOf(books, counted[0]!.obatid);
    const sizeOf = (sodid: Counted['sodid']) => units.find((unit) => unit.sodid === Number(sodid))!.sodhasilkonversi;
    const base = sumOf(counted, ({ sodid, stoknyata }) => Number(stoknyata) * sizeOf(sodid));
    const seen = sumOf(counted, ({ sodid, stok }) => Number(stok) * sizeOf(sodid));
    return { obatid, sodid: units[0]!.sodid, qty: base, base, seen, price: 0, total: 0, mshid };
  });
  if (limit !== lines.length) throw new BadRequest(`limit is the number of batches, ${lines.length}`);
  const [at, gudid] = [world.now, Number(cart[0]!.gudid)];
  try {
    post(books, {
      kind: 'count',
      state: 'booked',
      no: nextNo(books, 'SO', at),
      key: String(filename),
      at,
      uid: Number(uid),
      gudid,
      lines,
      total: 0,
    });
  } catch (error) {
    if (error instanceof Refused) return { gak: 1, errors: told(error.message) };
    throw error;
  }
  return { gak: 0, errors: told('Stok opname berhasil disimpan') };
}

export const counts = {
  Query: {
    stokOpnameloadgudangbatch: ({ inputUtils }, { world, user }) => [...booksOf(world, user, inputUtils.affid).warehouses.values()],
    stokOpnameBCbatch2: findItems,
  },
  Mutation: { utilitasGroupbatch: findBatches, utilitasGroupbatchv2: check, stokOpnamebatchv2: save },
} satisfies Record<string, Record<string, Resolver>>;
