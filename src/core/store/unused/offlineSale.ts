import { jamMntDtk, tglSpasi } from '#/core/format/dates';
import { append, merge, mergeIn, removeAt, replaceAt, set, setField, slice } from '#/core/store/slice';

/** The action types of the sale kept on the phone. Some texts are those of the shared table. */
export const offlineTypes = {
  OPEN_DATE_ACT: 'OPEN_DATE',
  DATE_ACT: 'SET_DATE',
  DETAIL_ACT: 'SET_DETAIL',
  DETAIL_RESET: 'RESET_DETAIL',
  RETRY: 'RETRY',
  SUBMIT_SEARCH: 'SET_SEACRH',
  OPEN_SEARCH: 'OPEN_SEARCH',
  SET_DIRECT: 'SET_OBAT_BARCODE',
  UPDATE_CART: 'UPDATE_CART',
  PUSH_CART: 'PUSH_CART',
  REMOVE_CART: 'REMOVE_CART',
  SET_STATE: 'SET_STATE',
  UPDATE_CART_WITH_INDEX: 'UPDATE_CART_WITH_INDEX',
  RESET: 'RESET',
  SET_CETAK_STRUK: 'SET_CETAK_STRUK',
  SET_SYS_SETTING: 'SET_CETAK_STRUK',
  STOP_SCANNER: 'STOP_SCANNER',
  RUN_SCANNER: 'RUN_SCANNER',
  SET_BARCODE: 'SET_BARCODE',
  SET_PJ_Off2D: 'SET_PJ_Off2D',
  SET_PJ_OFFLINE_MELTO: 'SET_PJ_OFFLINE_MELTO',
  SET_PJ_RACIKAN: 'SET_PJ_RACIKAN',
  SET_CART_PJ_RACIKAN: 'SET_CART_PJ_RACIKAN',
  UPD_CART_W_INDEX: 'UPD_CART_W_INDEX',
  REMOVE_CART_RACIKAN: 'REMOVE_CART_RACIKAN',
  RESET_CART_RACIKAN: 'RESET_CART_RACIKAN',
  RESET_PJ_DAN_CART: 'RESET_PJ_DAN_CART',
  PUSH_RESEP: 'PUSH_RESEP',
  SET_BARCODE_RESEP: 'SET_BARCODE_RESEP',
  PUSH_RACIKAN: 'PUSH_RACIKAN',
  PUSH_RESEPXRACIKAN: 'PUSH_RESEPXRACIKAN',
  SET_PJOFFLINE1D: 'SET_PJOFFLINE1D',
  MOD_JML_GRANDCHILD: 'MOD_JML_GRANDCHILD',
  RM_GRANDCHILD: 'RM_GRANDCHILD',
  PUSH_OBT_RACIKAN: 'PUSH_OBT_RACIKAN',
  HAPUS_RACIKAN_RESEP: 'HAPUS_RACIKAN_RESEP',
} as const;

/** A line holds children, and these hold grandchildren of their own: a prescription, its mixtures, their items. */
type Line = { obatid?: unknown; children?: Line[]; [field: string]: unknown };

const loaded = new Date();
const today = tglSpasi(loaded);

/** What a new invoice starts from; the rest of the record outlasts the invoice. */
const newInvoice = {
  pjnofaktur: '[FAKTUR GENERATED, OFFLINE MODE]',
  pasid: '',
  pasidgen: '',
  pjresep: '',
  dokid: '',
  dokidgen: '',
  pjdiskon: 0,
  pjdiskontext: 0,
  pjdp: 0,
  pjkartu: 0,
  pjtunai: 0,
  pjjenis: 'tunai',
  pjket: '',
  pjfakturpajak: '',
  pjjaminan: '',
  pjjaminantext: '0',
  pjpajak: 0,
  pjpajaktext: 0,
  kmbtunai: 0,
  kmbkartu: 0,
  hari: '0',
  jmltunai: 0,
  pjtotal: 0,
  pjgrandtotal: 0,
  pjgrandtotal1: 0,
  struk: '1',
  pjbiaya: 0,
  pasnama: '',
  doknama: '',
  bankid: '',
  cetak: '0',
  pjidgen: '',
};

const emptyMixture = {
  obatnama: '',
  obatstok: 0,
  obatimport: 1,
  obatkode: '',
  obatid: 0,
  pabid: 0,
  katonama: '',
  obatjenis: 'RACIKAN',
  gudid: 0,
  katoid: 2,
};

const initial = {
  date: loaded,
  dateVisible: false,
  dateset: false,
  obatbarcode: {},
  cart: [] as Line[],
  obatAll: [] as unknown[],
  gudid: 0,
  cariObat: '',
  cariObatResep: '',
  sys_setting: { stgtuslah: 0, stgemba: 0, stgppn: 0, stgfifo: 0 },
  punyaCustomJasa: false,
  scannerIsRunning: true,
  shouldSearchAfterFocus: false,
  shouldSearchAfterFocusResep: false,
  penjualan: {
    ...newInvoice,
    uid: '',
    pasrm: '',
    pasalamat: '',
    pjtanggal: today,
    pjjaminan: '1',
    tgl: today,
    struk: '3',
    gudid: '1',
    a: '',
    time: jamMntDtk(loaded),
    shfid: '',
    shfidgen: '',
  },
  shift: '',
  shfid: 0,
  noresep: '',
  pjtanggal: '',
  punyaPengaturanGudang: false,
  selectedDokter: '',
  printerName: '',
  printerAddress: '',
  newPjnofaktur: '',
  pjRacikanObatDefault: emptyMixture,
  pjRacikanObat: false as false | object,
  cartRacikan: [] as Line[],
  cariObatRacikan: '',
  cartResepXRacikan: [] as Line[],
  headerResep: '',
  cariRacikan: '',
  cariObtRacikan: '',
  exeKodeRacikan: false,
  exeKodeObatRacikan: false,
};

type State = typeof initial;

const editAt = (lines: Line[], index: number, edit: (line: Line) => Line) => lines.map((line, at) => (at === index ? edit(line) : line));

const editChildren = (lines: Line[], index: number, edit: (children: Line[]) => Line[]) =>
  editAt(lines, index, (line) => ({ ...line, children: edit(line.children ?? []) }));

const insertAt = (lines: Line[], index: number, line: Line) => [...lines.slice(0, index), line, ...lines.slice(index)];

type Place = { iIdx: number; cIdx: number; gcIdx: number };

function removeGrandchild(cart: Line[], { iIdx, cIdx, gcIdx }: Place) {
  if (gcIdx >= 0) return editChildren(cart, iIdx, (children) => editChildren(children, cIdx, (all) => removeAt(all, gcIdx)));
  if ((cart[iIdx]?.children?.length ?? 0) > 1) return editChildren(cart, iIdx, (children) => removeAt(children, cIdx));
  return removeAt(cart, iIdx);
}

type Grandchild = Place & { gcValue: Line; itemObt?: unknown };

const changeGrandchild = (cart: Line[], { iIdx, cIdx, gcIdx, gcValue, itemObt }: Grandchild) => {
  const change = (old: Line) => (itemObt ? gcValue : { ...old, jumlah: gcValue });
  return editChildren(cart, iIdx, (children) => editChildren(children, cIdx, (all) => editAt(all, gcIdx, change)));
};

type NewItem = { idxObtPushObtR: number; idxChildPushObtR: number; gcLenPushObtR: number; valPushObtR: Line };

const addToMixture = (cart: Line[], { idxObtPushObtR, idxChildPushObtR, gcLenPushObtR, valPushObtR }: NewItem) =>
  editChildren(cart, idxObtPushObtR, (children) =>
    gcLenPushObtR < 0
      ? [...children, valPushObtR]
      : editChildren(children, idxChildPushObtR, (all) => insertAt(all, gcLenPushObtR, valPushObtR)),
  );

const t = offlineTypes;

export const penjualanOfflineReducer = slice<State>(() => initial, {
  [t.DATE_ACT]: (state, date: Date) => ({ ...state, date, dateVisible: false, dateset: true }),
  [t.OPEN_DATE_ACT]: set('dateVisible'),
  [t.SET_DIRECT]: set('obatbarcode'),
  [t.UPDATE_CART]: (state, line: Line) => ({ ...state, cart: [...state.cart.filter(({ obatid }) => obatid !== line.obatid), line] }),
  [t.PUSH_CART]: append('cart'),
  [t.REMOVE_CART]: (state, index: number) => ({ ...state, cart: removeAt(state.cart, index) }),
  [t.SET_STATE]: merge,
  [t.UPDATE_CART_WITH_INDEX]: (state, { index, item }: { index: number; item: Line }) => ({
    ...state,
    cart: replaceAt(state.cart, index, item),
  }),
  [t.RESET]: (state) => ({ ...state, cart: [], cariObat: '' }),
  [t.SET_CETAK_STRUK]: set('sys_setting'),
  [t.SET_BARCODE]: set('cariObat'),
  [t.SET_BARCODE_RESEP]: set('cariObatResep'),
  [t.STOP_SCANNER]: (state) => ({ ...state, scannerIsRunning: false }),
  [t.RUN_SCANNER]: (state) => ({ ...state, scannerIsRunning: true }),
  [t.SET_PJ_Off2D]: (state, { parent, field, value }: { parent: 'penjualan'; field: string; value: unknown }) => ({
    ...state,
    [parent]: { ...state[parent], [field]: value },
  }),
  [t.SET_PJOFFLINE1D]: setField,
  [t.SET_PJ_OFFLINE_MELTO]: mergeIn('penjualan'),
  [t.SET_PJ_RACIKAN]: set('pjRacikanObat'),
  [t.SET_CART_PJ_RACIKAN]: set('cartRacikan'),
  [t.PUSH_RACIKAN]: append('cartRacikan'),
  [t.UPD_CART_W_INDEX]: (state, { indexRac, itemRac }: { indexRac: number; itemRac: Line }) => ({
    ...state,
    cartRacikan: replaceAt(state.cartRacikan, indexRac, itemRac),
  }),
  [t.REMOVE_CART_RACIKAN]: (state, index: number) => ({ ...state, cartRacikan: removeAt(state.cartRacikan, index) }),
  [t.RESET_CART_RACIKAN]: (state) => ({
    ...state,
    cartRacikan: [],
    cariObatRacikan: '',
    pjRacikanObat: { ...state.pjRacikanObatDefault, obatnama: '' },
  }),
  [t.RESET_PJ_DAN_CART]: (state) => ({ ...state, cart: [], selectedDokter: '', penjualan: { ...state.penjualan, ...newInvoice } }),
  [t.PUSH_RESEPXRACIKAN]: set('cart'),
  [t.MOD_JML_GRANDCHILD]: (state, change: Grandchild) => ({ ...state, cart: changeGrandchild(state.cart, change) }),
  [t.RM_GRANDCHILD]: (state, place: Place) => ({ ...state, cart: removeGrandchild(state.cart, place) }),
  [t.PUSH_OBT_RACIKAN]: (state, item: NewItem) => ({ ...state, cart: addToMixture(state.cart, item) }),
  [t.HAPUS_RACIKAN_RESEP]: (state, { indexResep, indexRacikan }: { indexResep: number; indexRacikan: number }) => ({
    ...state,
    cart: editChildren(state.cart, indexResep, (children) => removeAt(children, indexRacikan)),
  }),
});
