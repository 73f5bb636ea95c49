import { merge, mergeIn, slice } from '#/core/store/slice';

const initial = {
  countDown_start: 0,
  ordstatus: '',
  timeout: 0,
  countDown_end: 0,
  orderKoraPending: {} as Record<string, unknown>,
};

/** Its actions carry their value in `data`. */
export const requestOrderReducer = slice<typeof initial>(
  () => initial,
  {
    UPDATE_TIMER_DATA: merge,
    UPDATE_ORDER_KORA: mergeIn('orderKoraPending'),
    EMPTY_ORDER_PENDING: (state) => ({ ...state, orderKoraPending: {} }),
  },
  'data',
);
