import { BadRequest } from '@backoffice/server/contract';

import type { Books } from './books';
import { stockOf } from './facts';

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

export function itemOf(books: Books, obatid: number | string): Readonly<Item> {
  const found = books.items.get(Number(obatid));
  if (!found) throw new BadRequest(`no item ${obatid}`);
  return found;
}

/** The unit that a customer of this level buys the item in. */
export const unitAt = (item: Readonly<Item>, level: number): Unit =>
  item.units.reduce((found, unit) => (unit.sodurut <= level && unit.sodurut > found.sodurut ? unit : found), item.sold);

/** An item in one of its units, as the sale's operations answer it. */
export function priceRow(books: Books, gudid: number, item: Readonly<Item>, unit: Unit = item.sold) {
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
    stok: stockOf(books, obatid, gudid),
  };
}
