import { BadRequest, type GraphCall } from '@backoffice/server/contract';
import type { Books } from '@backoffice/world/books';
import { type Item, itemOf, priceRow, type Unit, unitAt } from '@backoffice/world/items';
import { booksOf } from '@backoffice/world/outlets';
import { ownTenant } from '@backoffice/world/people';

type Asked = { affid: string; reg: string; gudid?: string | number; klid?: string | number; listCustom?: { cst_id: number }[] };
type Search = Asked & Record<'limit' | 'offset' | 'limitJasa' | 'offsetJasa' | 'jenisharga' | 'jenissatuan', number> & { obatnama: string };

const isService = (item: Item) => item.obatjenis === 'JASA';
const same = (one: string, other: string) => one.toLowerCase() === other.toLowerCase();

/** Every price comes from a warehouse of the caller's own tenant. */
function placeOf({ affid, reg, gudid, klid, listCustom }: Asked, { world, user }: GraphCall): [books: Books, gudid: number] {
  const tenant = ownTenant(user, { affid, reg });
  if (klid !== Number(tenant.kl_id)) throw new BadRequest(`klid must be the whole number ${tenant.kl_id}, got ${JSON.stringify(klid)}`);
  if (!listCustom) throw new BadRequest('listCustom is missing');
  const books = booksOf(world, user);
  if (!books.warehouses.has(Number(gudid))) throw new BadRequest(`no warehouse ${JSON.stringify(gudid)}`);
  return [books, Number(gudid)];
}

/** Items by bar code, else by name or code; services follow when the items are through. */
export function searchItems(input: Search, call: GraphCall) {
  const [books, gudid] = placeOf(input, call);
  for (const name of ['limit', 'offset', 'limitJasa', 'offsetJasa', 'jenisharga', 'jenissatuan'] as const) {
    if (typeof input[name] !== 'number') throw new BadRequest(`${name} is missing`);
  }
  const all = [...books.items.values()];
  const text = input.obatnama.trim();
  const answer = (found: Item[], type: string) => ({
    status: found.length ? 1 : 0,
    type,
    obat: found.map((item) => priceRow(books, gudid, item, unitAt(item, input.jenissatuan))),
  });
  const scanned = text && all.filter((item) => item.barcode === text);
  if (scanned && scanned.length) return answer(scanned, 'barcodeobat');
  const service = text && all.filter((item) => isService(item) && same(item.obatkode, text));
  if (service && service.length) return answer(service, 'barcodekodejasa');
  const word = text.toLowerCase();
  const fits = all.filter((item) => item.obatnama.toLowerCase().includes(word) || item.obatkode.toLowerCase().includes(word));
  const goods = fits.filter((item) => !isService(item)).slice(input.offset, input.offset + input.limit);
  if (goods.length) return answer(goods, 'namakodeobat');
  return answer(fits.filter(isService).slice(input.offsetJasa, input.offsetJasa + input.limitJasa), 'namakodejasa');
}

/** The one item that a bar code or an item code names. */
export function findByCode(input: Asked & { obatnama: string; jenissatuan?: number }, call: GraphCall) {
  const [books, gudid] = placeOf({ ...input, klid: Number(input.klid) }, call);
  const text = input.obatnama.trim();
  const all = [...books.items.values()];
  const item = all.find((one) => one.barcode === text) ?? all.find((one) => same(one.obatkode, text));
  if (!item || !text) return { status: 0, obat: [], type: '' };
  const type = item.barcode === text ? 'barcodeobat' : isService(item) ? 'barcodekodejasa' : 'namakodeobat';
  return { status: 1, obat: [priceRow(books, gudid, item, unitAt(item, input.jenissatuan ?? 1))], type };
}

export function priceInUnit(input: Asked & { obatid: string | number; sodid?: string | number }, call: GraphCall) {
  const [books, gudid] = placeOf(input, call);
  const item = itemOf(books, input.obatid);
  const unit = item.units.find((one) => one.sodid === Number(input.sodid));
  return { status: unit ? 1 : 0, obat: unit ? [priceRow(books, gudid, item, unit)] : [] };
}

export function unitsOf({ affid, reg, obatid }: Asked & { obatid: string | number }, { world, user }: GraphCall) {
  ownTenant(user, { affid, reg });
  const row = ({ sonama, sodid, soid, sodhasilkonversi, sodurut }: Unit) => ({
    obatid: Number(obatid),
    sonama,
    sodid,
    soid,
    sodhasilkonversi,
    sodurut,
  });
  return itemOf(booksOf(world, user), obatid)
    .units.map(row)
    .sort((one, other) => one.sodurut - other.sodurut);
}

/** Mixtures that a tenant makes often: item codes with their quantities, in the smallest unit or the one that is named. */
const templates: {
  obatid: number;
  obatkode: string;
  obatnama: string;
  katonama: string;
  parts: Record<string, number | [quantity: number, unit: string]>;
}[] = [
  {
    obatid: 900001,
    obatkode: 'RCK001',
    obatnama: 'Puyer Batuk Pilek Anak',
    katonama: 'Puyer',
    parts: { PCT500: 0.5, ANTDOEN: 0.25, VITC500: 1 },
  },
  { obatid: 900002, obatkode: 'RCK002', obatnama: 'Puyer Demam', katonama: 'Puyer', parts: { PCT500: 1, VITC500: 0.5 } },
  { obatid: 900003, obatkode: 'RCK003', obatnama: 'Kapsul Radang', katonama: 'Kapsul', parts: { AMX500: 1, PCT500: 1 } },
  {
    obatid: 900004,
    obatkode: 'RCK004',
    obatnama: 'Paket Obat Perjalanan',
    katonama: 'Paket',
    parts: { PCT500: [2, 'Strip'], ANTDOEN: 10, VITC500: [1, 'Strip'] },
  },
  // more than any shelf holds
  { obatid: 900005, obatkode: 'RCK005', obatnama: 'Paket Posko Bencana', katonama: 'Paket', parts: { AMX500: 1, PCT500: [90, 'Box'] } },
];

export function searchTemplates(input: Asked & { obatnama: string; limit: number; offset: number }, call: GraphCall) {
  placeOf({ ...input, klid: Number(input.klid) }, call);
  const word = input.obatnama.trim().toLowerCase();
  const found = templates.filter((one) => `${one.obatkode} ${one.obatnama} ${one.katonama}`.toLowerCase().includes(word));
  const page = found.slice(input.offset, input.offset + input.limit);
  return {
    status: page.length ? 1 : 0,
    obat: page.map(({ obatid, obatkode, obatnama, katonama }) => ({ obatid, obatkode, obatnama, katonama, katoid: 1, obatstatus: 1 })),
  };
}

/** What a template is made of. */
export function templateParts(input: Asked & { obatid: number }, call: GraphCall) {
  const [books, gudid] = placeOf(input, call);
  const template = templates.find((one) => one.obatid === input.obatid);
  const obat = Object.entries(template?.parts ?? {}).flatMap(([code, part]) => {
    const item = [...books.items.values()].find((one) => one.obatkode === code);
    const [jumlah, name] = typeof part === 'number' ? [part] : part;
    const unit = item?.units.find(({ sonama }) => !name || sonama === name);
    return item ? [{ ...priceRow(books, gudid, item, unit), jumlah, orharga: 1 }] : [];
  });
  return { status: obat.length ? 1 : 0, obat, type: 'racikan' };
}
