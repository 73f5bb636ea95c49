import { tglPendek } from '#/core/format/dates';
import { readAmount } from '#/core/format/numbers';
import type { Id, Numeric } from '#/core/server/answer';

import { countHeadPem, countHrgPpnMargin, countUbahJumlah, type Write } from './arithmetic';
import { levels, namesOf, type Prices, type PurchaseContext, type PurchaseHeader, type PurchaseLine } from './purchase';

/** An item in one of its units, as the search finds it. */
export type FoundItem = Prices &
  Pick<PurchaseLine, 'obatid' | 'obatkode' | 'obatnama' | 'sodid' | 'soid' | 'sonama' | 'hrgbeli' | 'gudid'> & {
    sodhasilkonversi: Numeric;
    /** In the smallest unit. */
    stok: Numeric;
  };

/** A new line of one unit, without a batch. */
export const newLine = (item: FoundItem, header: PurchaseHeader, { setting_transaksi }: PurchaseContext, write: Write): PurchaseLine => {
  const { soid, sodhasilkonversi, stok } = item;
  const unit = { id: soid, kodesatuan: soid, idbonus: soid, pemdobonussoid: soid, bonuskonversi: sodhasilkonversi };
  const batch = { pemdonobatch: '', pemdoexpired: '', batchinput: '', tglbatchinput: '', batch_bonus: '', exp_bonus: '' };
  const line = {
    ...item,
    ...unit,
    ...batch,
    jumlah: '1',
    diskon: '0',
    pemdobonusjumlah: '0.00',
    stokobat: String(stok),
    hrgpp: '',
    hrghnappn: '',
  };
  return countHrgPpnMargin(countUbahJumlah(line, write), header, setting_transaksi, write);
};

/** A line of a stored purchase, under the server's names. */
export type StoredLine = Pick<
  PurchaseLine,
  'obatid' | 'obatkode' | 'sodid' | 'soid' | 'sonama' | 'pemdobonusjumlah' | 'pemdobonussoid' | 'pemdonobatch'
> &
  Record<
    | 'pemdojumlah'
    | 'pemdokonversi'
    | 'pemdoharga'
    | 'pemdohpp'
    | 'pemdohnappn'
    | 'pemdosubtotal'
    | 'pemdodiskon'
    | 'pemdodiskontext'
    | 'pemdototal'
    | 'sodhasilkonversibonus'
    | `pemdo${'hj' | 'margin' | 'diskon'}${(typeof levels)[number]}`,
    Numeric
  > & {
    pemdoid: Id;
    obatnama: string | null;
    pemdoexpired: string | null;
    pemdobonusnobatch: string | null;
    pemdobonusexpired: string | null;
  };

export const cartLine = (stored: StoredLine): PurchaseLine => ({
  pemdoid: stored.pemdoid,
  obatid: stored.obatid,
  obatkode: stored.obatkode,
  // an item that was deleted since has none
  obatnama: stored.obatnama ?? '',
  sodid: stored.sodid,
  soid: stored.soid,
  id: stored.soid,
  sonama: stored.sonama,
  jumlah: stored.pemdojumlah,
  sodhasilkonversi: stored.pemdokonversi,
  hrgbeli: stored.pemdoharga,
  hrgpp: stored.pemdohpp,
  hrghnappn: stored.pemdohnappn,
  subtotal: stored.pemdosubtotal,
  diskon: stored.pemdodiskon,
  nominaldiskon: stored.pemdodiskontext,
  total: stored.pemdototal,
  pemdobonusjumlah: stored.pemdobonusjumlah,
  pemdobonussoid: stored.pemdobonussoid,
  bonuskonversi: stored.sodhasilkonversibonus,
  pemdoexpired: tglPendek(stored.pemdoexpired),
  pemdonobatch: stored.pemdonobatch ?? '',
  batch_bonus: stored.pemdobonusnobatch ?? '',
  exp_bonus: tglPendek(stored.pemdobonusexpired),
  hrgjual1: stored.pemdohj1,
  hrgjual2: stored.pemdohj2,
  hrgjual3: stored.pemdohj3,
  hrgmargin1: stored.pemdomargin1,
  hrgmargin2: stored.pemdomargin2,
  hrgmargin3: stored.pemdomargin3,
  hrgdiskon1: stored.pemdodiskon1,
  hrgdiskon2: stored.pemdodiskon2,
  hrgdiskon3: stored.pemdodiskon3,
});

/** An unknown price is none: the server takes numbers only. */
const known = (amount: Numeric) => amount || '0';

/** What a save sends of a line. */
export const lineRecord = (line: PurchaseLine) => ({
  obatid: line.obatid,
  sodid: line.sodid,
  soid: line.soid,
  obatkode: line.obatkode,
  pemdojumlah: line.jumlah,
  pemdokonversi: line.sodhasilkonversi,
  pemdoharga: known(line.hrgbeli),
  pemdohpp: known(line.hrgpp),
  pemdohnappn: known(line.hrghnappn),
  // the server expects the cost here
  hna_ppn: known(line.hrgpp),
  pemdosubtotal: line.subtotal,
  pemdodiskon: line.diskon,
  pemdodiskontext: line.nominaldiskon,
  pemdototal: line.total,
  pemdobonusjumlah: line.pemdobonusjumlah,
  pemdobonussoid: line.pemdobonussoid,
  bonuskonversi: line.bonuskonversi,
  pemdoexpired: line.pemdoexpired,
  pemdonobatch: line.pemdonobatch,
  batch_bonus: line.batch_bonus,
  exp_bonus: line.exp_bonus,
  hrgjual1: line.hrgjual1,
  hrgjual2: line.hrgjual2,
  hrgjual3: line.hrgjual3,
  hrgmargin1: line.hrgmargin1,
  hrgmargin2: line.hrgmargin2,
  hrgmargin3: line.hrgmargin3,
  hrgdiskon1: line.hrgdiskon1,
  hrgdiskon2: line.hrgdiskon2,
  hrgdiskon3: line.hrgdiskon3,
  pemdoid: line.pemdoid ?? '',
});
export type LineRecord = ReturnType<typeof lineRecord>;

/** A purchase order and its lines. */
export type Order = {
  data_po: { poid: Id; pono: string; supid: Id; pojenis: string };
  detail_po: (Prices &
    Pick<PurchaseLine, 'obatid' | 'obatkode' | 'obatnama' | 'sodid' | 'soid' | 'sonama' | 'hrgbeli'> & {
      podjumlah: Numeric;
      podkonversi: Numeric;
      poddiskon: Numeric;
      pemdonobatch: string | null;
      pemdoexpired: string | null;
      sodbarcode?: string;
      lokid?: Id;
      hrgid?: Id;
    })[];
};

/** The purchase that an order fills: its lines, and the invoice with its supplier and totals. */
export function fromOrder({ data_po, detail_po }: Order, header: PurchaseHeader, context: PurchaseContext, write: Write) {
  const cart = detail_po.map((row): PurchaseLine => {
    const { podjumlah, podkonversi, poddiskon, soid, pemdoexpired, pemdonobatch, ...rest } = row;
    const [batch, expired] = [pemdonobatch ?? '', tglPendek(pemdoexpired)];
    const line = countUbahJumlah({
      ...rest,
      soid,
      id: soid,
      idbonus: soid,
      pemdobonussoid: soid,
      sonama: row.sonama.trim(),
      jumlah: podjumlah,
      sodhasilkonversi: podkonversi,
      bonuskonversi: podkonversi,
      diskon: poddiskon,
      pemdobonusjumlah: '0.00',
      pemdonobatch: batch,
      batch_bonus: batch,
      pemdoexpired: expired,
      exp_bonus: expired,
      hrgpp: '',
      hrghnappn: '',
    });
    return countHrgPpnMargin(line, header, context.setting_transaksi, write);
  });
  const { default_gudang, default_kas } = context;
  const next = {
    ...header,
    poid: data_po.poid,
    pono: data_po.pono,
    supid: data_po.supid,
    gudid: default_gudang?.gudid ?? header.gudid,
    akid: default_kas?.akid ?? header.akid,
    akid_kas: default_kas?.akid ?? header.akid_kas,
    pemojenis: data_po.pojenis === 'KONSINYASI' ? 'KONSINYASI' : 'TUNAI',
  };
  const { supplier = '', warehouse = '' } = namesOf({ pemHeader: next, pemDetail: context });
  return { cart, header: { ...next, supnama: supplier, gudnama: warehouse, ...countHeadPem(cart, next) } };
}

const goodsOf = ({ obatid, sodid, gudid, pemdonobatch, pemdoexpired }: PurchaseLine) =>
  // a day has one digit or two
  [obatid, sodid, gudid, pemdonobatch, pemdoexpired.padStart('05 Mar 2029'.length, '0')].join('\n');

/** Whether two lines are of the same batch, in the same unit and warehouse. */
export const isSameGoods = (one: PurchaseLine, other: PurchaseLine) => goodsOf(one) === goodsOf(other);

/** What keeps a purchase from being saved: goods without their batch or expiry. */
export const lacksBatch = ({ pemdonobatch, pemdoexpired }: PurchaseLine) => !pemdonobatch || !pemdoexpired;
export const lacksBonusBatch = ({ pemdobonusjumlah, batch_bonus, exp_bonus }: PurchaseLine) =>
  readAmount(pemdobonusjumlah) > 0 && (!batch_bonus || !exp_bonus);
