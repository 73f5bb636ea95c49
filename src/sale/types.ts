import type { Id, Numeric } from '#/core/server/answer';
import type { Warehouse } from '#/core/server/warehouses';

export type { Id, Numeric, Warehouse };
export type { CustomFeature } from '#/core/server/featureNames';

export type PriceLevel = 1 | 2 | 3;

/** An item in one of its units, as the item lookups answer it. Heads of groups have no unit and no prices. */
export type PricedItem = {
  obatid: Id | null;
  obatkode: string | null;
  obatnama: string | null;
  /** "JASA" a service, "RACIKAN" the head of a mixture, "RESEP" the head of a prescription; anything else is goods. */
  obatjenis: string | null;
  katonama?: string | null;
  pabnama?: string | null;
  lokid?: Id | null;
  loknama?: string | null;
  hrgid: Id | null;
  hrgjual1: Numeric | null;
  hrgjual2: Numeric | null;
  hrgjual3: Numeric | null;
  /** Discounts in percent. */
  hrgdiskon1: Numeric | null;
  hrgdiskon2: Numeric | null;
  hrgdiskon3: Numeric | null;
  hrgbeli: Numeric | null;
  hrgpp: Numeric | null;
  sodid: Id | null;
  soid: Id | null;
  sonama: string | null;
  /** Base units in one of this unit. */
  sodhasilkonversi: Numeric | null;
  /** In base units. */
  stok: Numeric | null;
};

/** One line of the sale. It goes to the server whole, so fields that no screen reads still matter. */
export type CartLine = PricedItem & {
  /** Quantity in the line's unit, with two decimals: "2.00". */
  pjjumlah: string;
  pjkonversi: Numeric;
  pjhasilkonversi: Numeric;
  hargacom: PriceLevel;
  pjharga: Numeric;
  pjhargabeli: Numeric;
  pjhpp: Numeric;
  pjsubtotal: number;
  /** Percent, with two decimals. */
  pjdiskon: string;
  /** Amount, whole rupiah. */
  pjdiskontext: string;
  /** Service and packaging fee: once per line, not per unit. */
  tuslah: Numeric;
  embalaser: Numeric;
  pjtotal: number;
  /** The item's units (`ItemUnit[]`) as JSON; heads have none. */
  satuan: string | null;
  hitung: number;
  ket: string;
  noresep: string;
  pjnobatch: string;
  /** "0" outside any group, "2" in a prescription, "3" in a mixture. */
  poin: string;
  /** The groups that the line belongs to. */
  flax: string;
  flaxR: string;
  /** Heads only: the sums of their members. */
  subtotal?: number;
  total?: number;
  pjexpired?: null;
  /** Members of a mixture template only: its quantity and price level. */
  jumlah?: Numeric | null;
  orharga?: Numeric | null;
};

export type ItemUnit = {
  obatid: Id | null;
  sonama: string | null;
  sodid: Id | null;
  soid: Id | null;
  sodhasilkonversi: Numeric | null;
  sodurut: Numeric | null;
};

/** Customer, doctor and prescription number of the sale. */
export type Detail = {
  pjresep: string;
  inputpasien: string;
  inputdokter: string;
  dokid: Id;
  labelpasien: string;
  labeldokter: string;
  pasnama: string;
  pasid: Id;
  pasmember: boolean;
  pasidravika: Id;
  pasidgen: Id;
  passaldopoin: number;
  pasjumkupon: number;
  doknama: string;
  jenisharga: PriceLevel;
  jenissatuan: number;
  pastelp?: string;
  dokspesialis?: string;
};

export type WarehouseChoice = { gudiddefault: Id; gudid: Id; gudnama: string; gudlist: Warehouse[] };

export type SalesPerson = { user_id: Id; nama_lengkap: string };
export type SalesChoice = { user_id: Id | null; nama_lengkap: string | null; saleslist: SalesPerson[] };

/** The tenant's packaging fee, tax percent and service fee. */
export type SaleSettings = { stgemba: Numeric; stgppn: Numeric; stgtuslah: Numeric };

/** Member promotions; a status is "1" when its promotion is on. */
export type MemberPromotion = {
  stgmemberdiskonstatus: string;
  stgmemberdiskonmin1: string;
  stgmemberdiskon1: string;
  stgmemberdiskontext1: string;
  stgmemberdiskonmin2: string;
  stgmemberdiskon2: string;
  stgmemberdiskontext2: string;
  stgmemberdiskonmin3: string;
  stgmemberdiskon3: string;
  stgmemberdiskontext3: string;
  stgmemberdiskonmasaaktif: string;
  stgmemberdiskontglawal: string | null;
  stgmemberdiskontglakhir: string | null;
  stgmemberkuponstatus: string;
  stgmemberkuponsyarat: string;
  stgmemberkuponmin: string;
  stgmemberkuponjumlah: string;
  stgmemberkupondiskon: string;
  stgmemberkupondiskontext: string;
  stgmemberkuponmax: string;
  stgmemberkupontglakhir: string | null;
  stgmemberpoinstatus: string;
  stgmemberpoinjenis: string;
  stgmemberpoinmin: string;
  stgmemberpoinjumlah: string;
};

/** The invoice of the sale, as the sale and payment screens hold it. */
export type Invoice = {
  pjjenis: 'tunai' | 'kartu' | 'kredit' | 'qris';
  pjdiskon: string;
  pjdiskontext: string;
  pjpajak: string;
  pjpajaktext: string;
  pjbiaya: string;
  pjnofaktur: string;
  pjfakturpajak: string;
  pjtunai: string;
  pjdp: string;
  /** When a credit sale is due, if that day was chosen; else so many days after it is sold. */
  pjdeadline?: Date;
  durasihari: string;
  jmltunai: string;
  pjkartu: string;
  bankid: string;
  pjket: string;
  noresep: string;
};

/** Which member promotion is chosen. */
export type PromotionChoice = { diskonmemberSelected: boolean; kuponmemberSelected: boolean; poinmemberSelected: boolean };
