import type { Item } from './items';

/** Days are 'YYYY-MM-DD', moments 'YYYY-MM-DD HH:mm:ss': they compare as text. Rows are read-only: a change puts a new row in the place of the old one. */
type Rows<Row> = Map<number, Readonly<Row>>;

/** Which way money goes with a paper of each kind: in (+) or out (-). */
export const sign = {
  opening: 1,
  sale: 1,
  'sale-return': -1,
  income: 1,
  transfer: 1,
  purchase: -1,
  'purchase-return': 1,
  expense: -1,
  count: 0,
  order: 0,
} as const;
export type Kind = keyof typeof sign;

export type Line = {
  obatid: number;
  /** In the unit it was sold, bought or counted in. */
  sodid: number;
  qty: number;
  /** In base units. A bonus is a line of its own that costs nothing. */
  base: number;
  price: number;
  total: number;
  /** Goods that come in: number, expiry, cost of a base unit. */
  nobatch?: string;
  expired?: string;
  cost?: number;
  /** A count and a purchase return name the batch itself. */
  mshid?: number;
  /** A count: what the phone took for the stock; `base` is what was found. */
  seen?: number;
  /** What the doctor gets of a service. */
  fee?: number;
};

/** Features tell here what only they know about a paper: declare module '@backoffice/world/books' { interface More { courier?: string } } */

export interface More {}

export type Paper = {
  id: number;
  kind: Kind;
  /** draft: nothing has happened yet. held: the goods are set aside. booked: it counts, and never changes again. void: given up. */
  state: 'draft' | 'held' | 'booked' | 'void';
  /** Where a sale came from. */
  channel?: 'till' | 'online' | 'clinic' | 'homecare';
  /** The account of an income or expense. */
  account?: string;
  no: string;
  /** The same key is the same paper, however often a phone sends it. */
  key?: string;
  /** The moment that it counts from. */
  at: string;
  uid: number;
  gudid: number;
  /** The cashier's shift that a sale belongs to. */
  shfid?: number;
  /** Customer or supplier. */
  party?: number;
  dokid?: number;
  visit?: number;
  /** The paper that this one answers: a return its sale or purchase, a purchase its order. */
  of?: number;
  due?: string;
  lines: readonly Line[];
  /** What is to be paid: the lines with discounts, tax, fees and rounding. */
  total: number;
  /** At cost, the goods that it brought (+) or took (-): the writer's. */
  worth: number;
  /** Who pays for the patient: an insurance and its number. */
  guarantor?: { katnama: string; number: string };
  note?: string;
  /** The feature's own status code, and how it came there. */
  status?: number;
  log?: readonly { status: number; at: string; uid: number }[];
  more?: More;
};

/** Goods of one number, expiry and cost in one warehouse. What is left is the sum of its moves. */
export type Batch = {
  mshid: number;
  obatid: number;
  gudid: number;
  nobatch: string;
  expired: string;
  cost: number;
  moves: readonly Move[];
};
/** Base units that a line of a paper brought (+) or took (-). */
export type Move = { readonly paper: number; readonly line: number; readonly at: string; readonly qty: number };

/** Money in (+) or out (-) of an account. */
export type Payment = {
  id: number;
  paper: number;
  at: string;
  akid: number;
  amount: number;
  method: 'tunai' | 'kartu' | 'qris' | 'transfer';
  shfid?: number;
  uid: number;
  /** Not with the paper itself: a debt is paid. */
  later: boolean;
};

// interfaces: a feature adds here, too, what only it knows
export interface Warehouse {
  gudid: number;
  gudkode: string;
  gudnama: string;
  guddefault: number;
}
export interface Supplier {
  supid: number;
  supkode: string;
  supnama: string;
  supalamat: string;
  supkota: string;
  suptelp: string;
  /** The tenant id of a wholesaler who has books here as well. */
  affid?: string;
}
/** In a clinic the same person is a patient; a wholesaler's are outlets. */
export interface Customer {
  pasid: number;
  pasrm: string;
  pasnama: string;
  pasalamat: string;
  pastelp: string;
  pasjk: string;
  pastgllahir: string;
  pasalergi?: string;
  pastglreg: string;
  active: boolean;
  /** Equal and not empty: a member. */
  idravika: string;
  pasidgen: string;
  jumKupon: number;
  saldoPoin: number;
  /** Price and unit level, 1 to 3; empty counts as 1. */
  pasjenisharga: string;
  pasjenissatuan: string;
  /** The tenant id of an outlet that has books here as well. */
  affid?: string;
}
export type Doctor = { dokid: number; doknama: string; dokspesialis: string };
/** A clinic's department. */
export type Poli = { polid: number; polnama: string };
export type Account = { akid: number; aknama: string; group: 'kas' | 'bank' | 'dompi' | 'tikro' };
export type Shift = {
  shfid: number;
  shfkode: string;
  /** The cashier, and who takes over: a user, or somebody's name. */
  uid: number;
  shfuid: number | null;
  shfuser: string | null;
  shfbuka: string;
  /** Open as long as there is none. */
  shftutup: string | null;
  shfawal: number;
  /** What the cashier counted. */
  shfakhir: number;
  shfnote: string;
};
/** An appointment is a visit that hasn't begun. */
export interface Visit {
  kunid: number;
  kunnomer: string;
  appointed?: string;
  at?: string;
  pasid: number;
  dokid: number;
  polid: number;
  status: 'booked' | 'waiting' | 'served' | 'done' | 'missed';
  note: string;
  icd?: string;
  /** The number that the insurer gave it. */
  pcare?: string;
}

/** All that an outlet knows about its goods, people and money. */
export class Books {
  readonly items: Rows<Item> = new Map();
  readonly warehouses: Rows<Warehouse> = new Map();
  readonly suppliers: Rows<Supplier> = new Map();
  readonly customers: Rows<Customer> = new Map();
  readonly doctors: Rows<Doctor> = new Map();
  readonly polis: Rows<Poli> = new Map();
  readonly accounts: Rows<Account> = new Map();
  readonly shifts: Rows<Shift> = new Map();
  readonly visits: Rows<Visit> = new Map();
  // only the writer changes these
  readonly papers: ReadonlyMap<number, Readonly<Paper>> = new Map();
  readonly payments: readonly Readonly<Payment>[] = [];
  /** By item. */
  readonly batches: ReadonlyMap<number, readonly Readonly<Batch>[]> = new Map();

  /** The same books once more: neither sees what the other writes. */
  copy(): Books {
    const rows = Object.entries(this).map(([name, all]) => [name, all instanceof Map ? new Map(all) : [...(all as Payment[])]]);
    return Object.assign(new Books(), Object.fromEntries(rows));
  }
}
