import type { Id } from '#/core/server/answer';
import type { Warehouse } from '#/core/server/warehouses';
import { notFetched, promiseForms, set, slice } from '#/core/store/slice';
import { types } from '#/core/store/types';

type Text = string | null;

/** An item as the search finds it; `sonama1` is its smallest unit. */
export type CountedItem = { obatid: Id; sodid: Id; gudid: Id; obatkode: Text; obatnama: Text; katonama: Text; golonama: Text } & Record<
  'sodbarcode1' | 'sonama1' | 'sonama2' | 'sonama3' | 'sonama4',
  Text
>;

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
  obat: {} as Partial<CountedItem>,
  opensearch: false,
  hasmoreitems: true,
  /** The search field. */
  getcode: {} as Partial<Code>,
  searchstatus: true,
  /** The consigned item that is counted. */
  obatkon: {} as Partial<CountedItem>,
  /** Whether batches without stock are shown: in the regular count, and for consigned goods. */
  cekBox: { batch0: true, batch0Kon: true },
};

export type StockOpnameState = typeof initial;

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
