import { merge, mergeIn, set, setIn, slice } from '#/core/store/slice';
import { types } from '#/core/store/types';
import type { CartLine, CustomFeature, Detail, Id, MemberPromotion, SalesChoice, SaleSettings, WarehouseChoice } from '#/sale/types';

import { constrctInCart, constrctInRacikanCart, constrctInResepCart } from './cart/keys';

export type SaleState = {
  cart: CartLine[];
  gudang: WarehouseChoice;
  sales: SalesChoice;
  shift: { shfkode: string; shfid: Id };
  kodeBarcode: string;
  date: Date;
  detail: Detail;
  dateVisible: boolean;
  dateset: boolean;
  retry: boolean;
  searchobat: string | null;
  opensearch: number;
  obatbarcode: object;
  stgmembership: MemberPromotion;
  stgpaketinfo: MemberPromotion & { stgppn: string; stgwastatus: string };
  /** Takes a new value whenever the cart changes. */
  extraData: string;
  stgApp: SaleSettings;
  cari: string;
  listCustom: CustomFeature[];
  /** The signed-in user may give discounts. */
  activeDiskonUser: boolean;
  /** Discounts are open for editing. */
  activeDiskon: boolean;
  open_id: Id | null;
  loadingPJ: boolean;
  /** Whether fees, tax, warehouse, features and promotions are known: without them no line has its right price. */
  settings: 'asked' | 'failing' | 'known';
  /** The heads of the cart's mixtures, once the pay button was pressed. */
  racikanQty?: CartLine[];
};

const emptyDetail: Detail = {
  pjresep: '',
  inputpasien: '',
  inputdokter: '',
  dokid: '',
  labelpasien: '',
  labeldokter: '',
  pasnama: '',
  pasid: '',
  pasmember: false,
  pasidravika: '',
  pasidgen: '',
  passaldopoin: 0,
  pasjumkupon: 0,
  doknama: '',
  jenisharga: 1,
  jenissatuan: 1,
};

const noCustomer: Partial<Detail> = {
  inputpasien: '',
  pasid: '',
  labelpasien: '',
  pasnama: '',
  pasidravika: '',
  pasidgen: '',
  pasmember: false,
  passaldopoin: 0,
  pasjumkupon: 0,
  jenisharga: 1,
  jenissatuan: 1,
};

const noDoctor: Partial<Detail> = { dokid: '', doknama: '', inputdokter: '', dokspesialis: '' };

const noPromotion: MemberPromotion = {
  stgmemberdiskonstatus: '2',
  stgmemberdiskonmin1: '0.00',
  stgmemberdiskon1: '0.00',
  stgmemberdiskontext1: '0.00',
  stgmemberdiskonmin2: '0.00',
  stgmemberdiskon2: '0.00',
  stgmemberdiskontext2: '0.00',
  stgmemberdiskonmin3: '0.00',
  stgmemberdiskon3: '0.00',
  stgmemberdiskontext3: '0.00',
  stgmemberdiskonmasaaktif: '1',
  stgmemberdiskontglawal: null,
  stgmemberdiskontglakhir: null,
  stgmemberkuponstatus: '2',
  stgmemberkuponsyarat: '1',
  stgmemberkuponmin: '0.00',
  stgmemberkuponjumlah: '0',
  stgmemberkupondiskon: '0.00',
  stgmemberkupondiskontext: '0.00',
  stgmemberkuponmax: '0',
  stgmemberkupontglakhir: null,
  stgmemberpoinstatus: '2',
  stgmemberpoinjenis: '1',
  stgmemberpoinmin: '0.00',
  stgmemberpoinjumlah: '0.00',
};

const noSales: SalesChoice = { user_id: null, nama_lengkap: null, saleslist: [] };

const initial = (): SaleState => ({
  cart: [],
  gudang: { gudiddefault: '', gudid: '', gudnama: '', gudlist: [] },
  sales: noSales,
  shift: { shfkode: '', shfid: '' },
  kodeBarcode: '',
  date: new Date(),
  detail: emptyDetail,
  dateVisible: false,
  dateset: false,
  retry: false,
  searchobat: null,
  opensearch: 0,
  obatbarcode: {},
  stgmembership: noPromotion,
  stgpaketinfo: { ...noPromotion, stgppn: '0.00', stgwastatus: '2' },
  extraData: '',
  stgApp: { stgemba: 0, stgppn: 0, stgtuslah: 0 },
  cari: '',
  listCustom: [],
  activeDiskonUser: false,
  activeDiskon: false,
  open_id: null,
  loadingPJ: false,
  settings: 'asked',
});

const changed = (by: string) => JSON.stringify({ [by]: Math.random() });

/** The key by which a line leaves the cart: a head takes its whole group along. */
function removalKey({ obatjenis }: Pick<CartLine, 'obatjenis'>) {
  const kind = obatjenis?.toLowerCase();
  if (kind === 'racikan') return constrctInRacikanCart;
  if (kind === 'resep') return constrctInResepCart;
  return constrctInCart;
}

function remove(state: SaleState, line: CartLine): SaleState {
  const keyOf = removalKey(line);
  const key = keyOf(line);
  return {
    ...state,
    cart: state.cart.filter((other) => keyOf(other) !== key),
    extraData: JSON.stringify({ removePjToCart: key }),
  };
}

export const transaksipenjualanReducer = slice<SaleState>(initial, {
  [types.penjualansetState]: merge,
  [types.addPjToCart]: (state, { item }: { item?: CartLine }) =>
    item ? { ...state, cart: [...state.cart, item], extraData: changed('addPjToCart') } : state,
  [types.updatePjToCart]: (state, { index, item }: { index: number; item: Partial<CartLine> }) => ({
    ...state,
    cart: state.cart.map((line, at) => (at === index ? { ...line, ...item } : line)),
    extraData: changed('updatePjToCart'),
  }),
  [types.removePjToCart]: remove,
  [types.penjualandetailObjAct]: mergeIn('detail'),
  [types.penjualandetailAct]: setIn('detail'),
  [types.penjualanpasienreg]: (state, pasid: Id) => ({ ...state, detail: { ...state.detail, pasid } }),
  [types.penjualandokterreg]: (state, dokid: Id) => ({ ...state, detail: { ...state.detail, dokid } }),
  [types.penjualandetailresetpasien]: (state) => ({ ...state, detail: { ...state.detail, ...noCustomer } }),
  [types.penjualandetailresetdokter]: (state) => ({ ...state, detail: { ...state.detail, ...noDoctor } }),
  [types.penjualandetailreset]: (state) => ({
    ...state,
    date: new Date(),
    detail: emptyDetail,
    dateVisible: false,
    dateset: false,
    cart: [],
    sales: noSales,
  }),
  [types.penjualanretry]: (state, retry: boolean) => ({
    ...state,
    retry,
    date: new Date(),
    detail: emptyDetail,
    dateVisible: false,
    dateset: false,
  }),
  [types.penjualanscanbarcode]: set('kodeBarcode'),
  [types.penjualansetstgmembership]: mergeIn('stgmembership'),
  [types.penjualansetstgpaketinfo]: mergeIn('stgpaketinfo'),
  [types.penjualansetshift]: (state, shfkode: string) => ({ ...state, shift: { ...state.shift, shfkode } }),
  [types.penjualandetaildateAct]: (state, date: Date) => ({ ...state, date, dateVisible: false, dateset: true }),
  [types.penjualandetailintervalAct]: (state, date: Date) => ({ ...state, date, dateVisible: false, dateset: false }),
  [types.penjualandetailopendateAct]: set('dateVisible'),
  [types.penjualansubmitsearch]: set('searchobat'),
  [types.penjualanopensearch]: set('opensearch'),
  [types.penjualansetdirect]: set('obatbarcode'),
});
