import { append, merge, removeAt, replaceAt, set, setIn, slice } from '#/core/store/slice';
import { types } from '#/core/store/types';

type Line = { obatid?: unknown; [field: string]: unknown };

const emptyDetail = {
  pjresep: '',
  inputsupplier: '',
  inputapoteker: '',
  supid: '',
  apoid: '',
  labelsupplier: '',
  labelapoteker: '',
  supnama: '',
  aponama: '',
};

const initial = {
  date: new Date(),
  detail: { ...emptyDetail, inputketerangan: '' } as typeof emptyDetail & { inputketerangan?: string },
  dateVisible: false,
  retry: false,
  searchobat: null as string | null,
  opensearch: 0,
  obatbarcode: {},
  dateset: false,
  cart: [] as Line[],
  tunai: 0,
  kembalian: 0,
  cetakstruk: 'invoice_a5',
  poid: 0,
};

type State = typeof initial;

const resetDetail = (state: State): State => ({
  ...state,
  date: new Date(),
  detail: emptyDetail,
  dateVisible: false,
  dateset: false,
});

export const poReducer = slice<State>(() => initial, {
  [types.podateAct]: (state, date: Date) => ({ ...state, date, dateVisible: false, dateset: true }),
  [types.poopendateAct]: set('dateVisible'),
  [types.posupplierreg]: (state, supid: string) => ({ ...state, detail: { ...state.detail, supid } }),
  [types.poapotekerreg]: (state, apoid: string) => ({ ...state, detail: { ...state.detail, apoid } }),
  [types.podetailAct]: setIn('detail'),
  [types.podetailreset]: resetDetail,
  [types.poretry]: (state, retry: boolean) => ({ ...resetDetail(state), retry }),
  [types.posubmitsearch]: set('searchobat'),
  [types.poopensearch]: set('opensearch'),
  [types.posetdirect]: set('obatbarcode'),
  [types.poupdatecart]: (state, line: Line) => ({
    ...state,
    cart: [...state.cart.filter(({ obatid }) => obatid !== line.obatid), line],
  }),
  [types.popushcart]: append('cart'),
  [types.poremovecart]: (state, index: number) => ({ ...state, cart: removeAt(state.cart, index) }),
  [types.posetstate]: merge,
  [types.poupdatecartwithindex]: (state, { index, item }: { index: number; item: Line }) => ({
    ...state,
    cart: replaceAt(state.cart, index, item),
  }),
  [types.poreset]: () => initial,
  [types.posetcetakstruk]: set('cetakstruk'),
});
