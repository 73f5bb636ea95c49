import { notFetched, promiseForms, set, slice } from '#/core/store/slice';
import { types } from '#/core/store/types';

type Row = Record<string, unknown>;

const initial = {
  ...notFetched,
  message: '',
  barcode: [] as unknown[],
  reset: false,
  stopscan: true,
  gudangselect: {} as Row,
  obat: {} as Row,
  opensearch: false,
  hasmoreitems: true,
  getcode: {} as Row,
  searchstatus: true,
  obatkon: {} as Row,
  /** Whether batches without stock are shown: in the regular count, and for consigned goods. */
  cekBox: { batch0: true, batch0Kon: true },
};

export type StockOpnameState = typeof initial;

export const stokopnameReducer = slice<StockOpnameState>(() => initial, {
  [types.stokopnameSetBarcode]: (state, barcode: unknown[]) => ({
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
  [types.stokOpnameAdvObj]: (state, { objek, key, value }: { objek: 'cekBox'; key: string; value: unknown }) => ({
    ...state,
    [objek]: { ...state[objek], [key]: value },
  }),
});
