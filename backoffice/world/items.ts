import { part, type World } from '@backoffice/server/world';

import { catalogue } from './catalogue';

/** One way an item is packed and sold, with its price record. */
export type Unit = {
  sodid: number;
  soid: number;
  sonama: string;
  sodbarcode: string;
  /** Base units in one of it. */
  sodhasilkonversi: number;
  /** The unit level of customers who buy in it: 1 is what the shop sells in, 2 the next bigger pack. */
  sodurut: number;
  hrgid: number;
  hrgbeli: number;
  /** Selling prices at levels 1 to 3. */
  hrgjual: [number, number, number];
  /** Discounts in percent at levels 1 to 3. */
  hrgdiskon: [number, number, number];
};

export type Item = {
  obatid: number;
  obatkode: string;
  barcode: string;
  obatnama: string;
  obatjenis: 'NON KONSINYASI' | 'KONSINYASI' | 'JASA';
  katonama: string;
  /** How freely it may be sold. */
  golonama: string;
  obatkandungan: string;
  pabnama: string;
  /** 1: for sale. */
  obatstatus: number;
  /** The name of its picture; empty without one. */
  obatfoto: string;
  lokid: number;
  loknama: string;
  obatminstok?: number;
  /** The smallest first. */
  units: Unit[];
  /** The unit that the shop sells in. */
  sold: Unit;
};

export type Batch = { affid: string; gudid: number; obatid: number; nobatch: string; expired: string; jumlah: number };

export type Warehouse = { gudid: number; gudnama: string; guddefault: number };

/** Every tenant has these two. */
export const warehouses = part<Warehouse[]>(() => [
  { gudid: 1, gudnama: 'Gudang Utama', guddefault: 1 },
  { gudid: 2, gudnama: 'Etalase Depan', guddefault: 0 },
]);

export const items = part<Item[]>(() => catalogue());

/** The stock, batch by batch, in base units. A tenant's first batches come from the catalogue's opening stock. */
const batches = part<Map<string, Batch[]>>(() => new Map());

const place = (affid: string, gudid: number | string, obatid: number | string) => `${affid}/${gudid}/${obatid}`;

export function batchesOf(world: World, affid: string, gudid: number | string, obatid: number | string): Batch[] {
  const key = place(affid, gudid, obatid);
  const all = batches(world);
  let found = all.get(key);
  if (!found) {
    const item = itemOf(world, obatid);
    const base = { affid, gudid: Number(gudid), obatid: Number(obatid) };
    const known = warehouses(world).some((one) => one.gudid === base.gudid);
    const [first, second] = openingStock(item, base.gudid);
    found =
      !known || item.obatjenis === 'JASA'
        ? []
        : [
            { ...base, nobatch: `B${item.obatid}A`, expired: '2027-09-30', jumlah: first },
            { ...base, nobatch: `B${item.obatid}B`, expired: '2028-06-30', jumlah: second },
          ];
    all.set(key, found);
  }
  return found;
}

/** The first items have round figures that a person can check; the others vary, and some are out of stock. */
function openingStock({ obatid }: Item, gudid: number): [number, number] {
  const share = gudid === 1 ? 1 : 0.2;
  if (obatid <= 20) return [100 * share, 200 * share];
  if (obatid % 17 === 0) return [0, 0];
  return [Math.round(((obatid * 37) % 400) * share), Math.round(((obatid * 53) % 300) * share)];
}

export function itemOf(world: World, obatid: number | string): Item {
  const found = items(world).find((item) => item.obatid === Number(obatid));
  if (!found) throw new Error(`no item ${obatid}`);
  return found;
}

export const stockOf = (world: World, affid: string, gudid: number | string, obatid: number | string): number =>
  batchesOf(world, affid, gudid, obatid).reduce((sum, batch) => sum + batch.jumlah, 0);

/** Takes base units from the batches that expire first; says no when there are too few. */
export function takeStock(world: World, affid: string, gudid: number | string, obatid: number | string, jumlah: number): boolean {
  if (itemOf(world, obatid).obatjenis === 'JASA') return true;
  if (stockOf(world, affid, gudid, obatid) < jumlah - 1e-6) return false;
  let left = jumlah;
  for (const batch of batchesOf(world, affid, gudid, obatid)) {
    const taken = Math.min(batch.jumlah, left);
    batch.jumlah -= taken;
    left -= taken;
  }
  return true;
}

/** The unit that a customer of this level buys the item in. */
export const unitAt = (item: Item, level: number): Unit =>
  item.units.reduce((found, unit) => (unit.sodurut <= level && unit.sodurut > found.sodurut ? unit : found), item.sold);

/** Puts base units back, into the batch that expires last. */
export function returnStock(world: World, affid: string, gudid: number | string, obatid: number | string, jumlah: number): void {
  const batch = batchesOf(world, affid, gudid, obatid).at(-1);
  if (batch) batch.jumlah += jumlah;
}

/** An item in one of its units, as the sale's operations answer it. */
export function priceRow(world: World, affid: string, gudid: number | string, item: Item, unit: Unit = item.sold) {
  const [hrgjual1, hrgjual2, hrgjual3] = unit.hrgjual;
  const [hrgdiskon1, hrgdiskon2, hrgdiskon3] = unit.hrgdiskon;
  const { obatid, obatkode, obatnama, obatjenis, katonama, pabnama, lokid, loknama } = item;
  const { sodid, soid, sonama, sodhasilkonversi, hrgid, hrgbeli } = unit;
  return {
    obatid,
    obatkode,
    obatnama,
    obatjenis,
    katonama,
    pabnama,
    lokid,
    loknama,
    sodid,
    soid,
    sonama,
    sodhasilkonversi,
    hrgid,
    hrgbeli,
    hrgpp: hrgbeli,
    hrgjual1,
    hrgjual2,
    hrgjual3,
    hrgdiskon1,
    hrgdiskon2,
    hrgdiskon3,
    stok: stockOf(world, affid, gudid, obatid),
  };
}
