import type { Warehouse } from '#/core/server/warehouses';
import { notFetched, promiseForms, set, slice } from '#/core/store/slice';
import { types } from '#/core/store/types';

import type { Found } from './count/documents';

/** What was typed or scanned. */
type Code = { bc: string };

const initial = {
  ...notFetched,
  message: '',
  /** What is searched for; only the first counts. */
  barcode: [] as Code[],
  reset: false,
  stopscan: true,
  gudangselect: {} as Partial<Warehouse>,
  obat: {} as Partial<Found>,
  opensearch: false,
  hasmoreitems: true,
  /** The search field. */
  getcode: {} as Partial<Code>,
  searchstatus: true,
  /** The consigned item that is counted. */
  obatkon: {} as Partial<Found>,
  /** Whether batches without stock are shown: in the regular count, and for consigned goods. */
  cekBox: { batch0: true, batch0Kon: true },
};

type StockOpnameState = typeof initial;

export const stokopnameReducer = slice<StockOpnameState>(() => initial, {
  [types.stokopnameSetBarcode]: (state, barcode: Code[]) => ({
    ...state,
    message: 'Barcode Tersimpan',
    fetched: true,
    barcode,
    reset: false,
  }),
  [types.stokopnameDelBarcode]: (state) => ({ ...state, message: 'Barcode Terhapus', fetched: true, barcode: [], reset: true }),
  ...promiseForms<StockOpnameState>(types.stokopnameGetBarcode, () => ({})),
  [types.stokopnameStopScanner]: set('stopscan'),
  [types.stokopnameSelectGudang]: set('gudangselect'),
  [types.stokopnameSetObat]: set('obat'),
  [types.stokopnameSetObatkon]: set('obatkon'),
  [types.stokopnameopenSearch]: set('opensearch'),
  [types.stokopnamehasMoreItems]: set('hasmoreitems'),
  [types.stokopnameGetCode]: set('getcode'),
  [types.stokopnameSearchStat]: set('searchstatus'),
  [types.stokOpnameAdvObj]: (state, { objek, key, value }: { objek: 'cekBox'; key: keyof StockOpnameState['cekBox']; value: boolean }) => ({
    ...state,
    [objek]: { ...state[objek], [key]: value },
  }),
});

const act =
  <P = void>(type: string) =>
  (payload: P) => ({ type, payload });

/** Searches for a text; the search ends with an empty list. */
export const setBarCode = act<Code[]>(types.stokopnameSetBarcode);
/** The search is empty again, and its field waits for the next item. */
export const delBarCode = act(types.stokopnameDelBarcode);
export const getCode = act<Partial<Code>>(types.stokopnameGetCode);
export const gudangSelect = act<Partial<Warehouse>>(types.stokopnameSelectGudang);
export const setObat = act<Partial<Found>>(types.stokopnameSetObat);
export const setObatkon = act<Partial<Found>>(types.stokopnameSetObatkon);
/** Whether the items that were found may be shown. */
export const openSearch = act<boolean>(types.stokopnameopenSearch);
/** Whether the warehouse and the search are in sight. */
export const searchStatus = act<boolean>(types.stokopnameSearchStat);
export const soAdvObj = act<{ objek: 'cekBox'; key: keyof StockOpnameState['cekBox']; value: boolean }>(types.stokOpnameAdvObj);
