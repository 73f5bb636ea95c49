import type { Id, Numeric } from '#/core/server/answer';
import { isOutlet } from '#/core/session/outlet';
import { append, removeAt, replaceAt, set, setField, setIn, slice } from '#/core/store/slice';
import { types } from '#/core/store/types';

/** A unit that an item can be bought in. */
export type Unit = { sodid: Id; soid: Id; sonama: string; sodhasilkonversi: Numeric };

/** The three selling prices: customers buy at one of these levels. */
export const levels = [1, 2, 3] as const;
type Level = (typeof levels)[number];
export type Prices = Record<`hrgjual${Level}` | `hrgmargin${Level}` | `hrgdiskon${Level}`, Numeric>;

/** A line of the purchase. Amounts are texts with "." before the decimals; a line keeps what else its search row held. */
export type PurchaseLine = Prices & {
  obatid: Id;
  obatkode: string;
  obatnama: string;
  sodid: Id;
  soid: Id;
  /** The `soid` of the unit that is shown as chosen. */
  id?: Id;
  sonama: string;
  sodhasilkonversi: Numeric;
  satuan?: Unit[];
  gudid?: Id;
  jumlah: Numeric;
  hrgbeli: Numeric;
  diskon: Numeric;
  subtotal: Numeric;
  nominaldiskon: Numeric;
  total: Numeric;
  /** What one unit costs after all discounts and the tax. */
  hrgpp: Numeric;
  /** Its price with the tax, before any discount. */
  hrghnappn: Numeric;
  /** Selling prices that the cost has raised, as they were: once the cost is corrected, they count again. */
  raised?: Partial<Record<`hrgjual${Level}`, number>>;
  pemdonobatch: string;
  pemdoexpired: string;
  pemdobonusjumlah: Numeric;
  pemdobonussoid: Id;
  idbonus?: Id;
  bonuskonversi: Numeric;
  batch_bonus: string;
  exp_bonus: string;
  /** Of a line that the server has stored. */
  pemdoid?: Id;
};

/** Each 1 or 2, or 0 while unknown; they may come as texts. `stgpbfbulat` is what selling prices are rounded up to. */
export type Settings = Record<'jual_atau_margin' | 'hpp_atau_hnaPpn' | 'margin_minus_atau_tidak' | 'stgpbfbulat', Numeric>;

type Supplier = { supid: Id; supnama: string | null; supalamat?: string | null; suptelp?: string | null };
type Warehouse = { gudid: Id; gudnama: string | null };
type CashAccount = { akid: Id; aknama: string | null };

/** What a purchase needs to know of the outlet. The lists are missing until it has been loaded. */
export type PurchaseContext = {
  setting_transaksi: Settings;
  setting_group?: { gr_sostok: Numeric };
  default_gudang?: { gudid: Id };
  default_kas?: { akid: Id };
  data_supplier?: Supplier[];
  data_gudang?: Warehouse[];
  data_akun_kas?: CashAccount[];
};

const emptyHeader = {
  akid: '' as Id,
  akid_kas: '' as Id,
  barcode: '',
  gudid: '1' as Id,
  gudnama: '' as string | null,
  pemobiaya: 0 as Numeric,
  pemodeadline: '',
  pemodiskon: '0' as Numeric,
  pemodiskontext: '0' as Numeric,
  pemofaktur: '',
  pemograndtotal: '0' as Numeric,
  pemoid: '' as Id,
  pemojenis: 'TUNAI',
  pemopajak: '0' as Numeric,
  pemopajaktext: '0' as Numeric,
  pemosp: '',
  pemobap: '',
  pemototal: '0' as Numeric,
  pemotanggal: '',
  pemotanggalterima: '',
  poid: '' as Id,
  pono: '',
  potanggal: '',
  retotanggal: '',
  sumid: '',
  sumthn: '',
  sumnama: '',
  supid: '' as Id,
  supnama: '' as string | null,
  uid: '' as Id,
  /** 1: new, or booked. 3: to be finished. 4: waits for its verification. */
  pemostatus: '1' as Numeric,
  setting_group: { gr_sostok: 0 as Numeric },
};

export type PurchaseHeader = typeof emptyHeader & { setting_transaksi?: Settings };

/** The line that the editor opens, and the route it goes back to. */
export type LineToEdit = { index: number; screen: 'menuPembelianIndex' | 'menuPembelianCari'; data: PurchaseLine };

/** A purchase as a save sends it. */
export type Sent = { pemHeader: PurchaseHeader; cart: PurchaseLine[] };

const initial = {
  pemHeader: emptyHeader as PurchaseHeader,
  pemDetail: {
    setting_transaksi: { jual_atau_margin: 0, hpp_atau_hnaPpn: 0, margin_minus_atau_tidak: 0, stgpbfbulat: 0 },
  } as PurchaseContext,
  cart: [] as PurchaseLine[],
  cariItem: '',
  /** The invoice's discount, if it was typed as an amount: it stays that, whatever becomes of the lines. */
  typedDiscount: 0,
  /** The day that a new purchase was given: its dates are this one until somebody chooses others. */
  begun: '',
  statusKamera: false,
  updateDataCart: 0,
  ubahItem: null as LineToEdit | null,
  /** The purchase as it was loaded, as JSON, for the activity log. */
  pemLogBefore: false as string | false,
  /** Saves that got no answer: the server may have carried them out. */
  unanswered: [] as Sent[],
};

export type PurchaseState = typeof initial;
/** What the activity log tells of a purchase. */
export type PemVar = Pick<PurchaseState, 'pemHeader' | 'pemDetail' | 'cart' | 'cariItem' | 'updateDataCart'>;

const same = (one: Id, other: Id) => String(one) === String(other);

/** The names behind the invoice's supplier, warehouse and cash account, as far as they are known. */
export const namesOf = ({ pemHeader, pemDetail }: Pick<PemVar, 'pemHeader' | 'pemDetail'>) => ({
  supplier: pemDetail.data_supplier?.find(({ supid }) => same(supid, pemHeader.supid))?.supnama,
  warehouse: pemDetail.data_gudang?.find(({ gudid }) => same(gudid, pemHeader.gudid))?.gudnama,
  account: pemDetail.data_akun_kas?.find(({ akid }) => same(akid, pemHeader.akid))?.aknama,
});

function allPayKinds(app_jenis: string): string[] {
  if (isOutlet(app_jenis, 'pharmacy', 'clinicWithPharmacy')) return ['TUNAI', 'HUTANG', 'KONSINYASI'];
  return isOutlet(app_jenis, 'clinic') ? ['TUNAI', 'HUTANG'] : ['TUNAI'];
}

/** How an outlet may pay. With goods in the cart nothing turns into a consignment, nor one into anything else. */
export const payKinds = (app_jenis: string, { cart, pemHeader }: Pick<PemVar, 'cart' | 'pemHeader'>): string[] =>
  allPayKinds(app_jenis).filter((kind) => !cart.length || (kind === 'KONSINYASI') === (pemHeader.pemojenis === 'KONSINYASI'));

type Edit = { action: 'ubah'; index: number; value: number } | { action: 'hapus'; index: number; value: 0 } | { action: 'reset' };

const editCart = (cart: PurchaseLine[], edit: Edit): PurchaseLine[] => {
  if (edit.action === 'ubah') return cart.map((line, at) => (at === edit.index ? { ...line, jumlah: String(edit.value) } : line));
  return edit.action === 'hapus' ? removeAt(cart, edit.index) : [];
};

export type FieldOf<S> = { [Name in keyof S]-?: { field: Name; value: S[Name] } }[keyof S];

/** The changes of a purchase, and what each of them carries. */
export type Changes = {
  [types.pemUbahPencarianType]: FieldOf<PurchaseState>;
  [types.pemUbahPencarianPoType]: FieldOf<PurchaseHeader>;
  [types.pemReplaceHeaderType]: { value: Partial<PurchaseHeader> };
  [types.pemTambahObatType]: PurchaseLine;
  [types.pemUbahJumlahType]: Edit;
  [types.pemReplaceCartType]: { index: number; value: PurchaseLine };
  [types.pemInsertPoType]: { value: PurchaseLine[] };
  [types.pemUpdateDataCartType]: number;
  [types.pemSetUbahItemType]: { value: LineToEdit | null };
  [types.pemResetDataType]: '';
};

const changes: { [Type in keyof Changes]: (state: PurchaseState, payload: Changes[Type]) => PurchaseState } = {
  [types.pemUbahPencarianType]: setField,
  [types.pemUbahPencarianPoType]: setIn('pemHeader'),
  [types.pemReplaceHeaderType]: (state, { value }) => ({ ...state, pemHeader: { ...state.pemHeader, ...value } }),
  [types.pemTambahObatType]: append('cart'),
  [types.pemUbahJumlahType]: (state, edit) => ({ ...state, cart: editCart(state.cart, edit) }),
  [types.pemReplaceCartType]: (state, { index, value }) => ({ ...state, cart: replaceAt(state.cart, index, value) }),
  [types.pemInsertPoType]: (state, { value }) => ({ ...state, cart: value }),
  [types.pemUpdateDataCartType]: set('updateDataCart'),
  [types.pemSetUbahItemType]: (state, { value }) => ({ ...state, ubahItem: value }),
  // what the outlet is like stays known
  [types.pemResetDataType]: ({ pemDetail }) => ({ ...initial, pemDetail }),
};

export const pembelianReducer = slice(() => initial, changes);
