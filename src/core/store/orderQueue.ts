import { slice } from './slice';
import { types } from './types';

/** An incoming order of the online store: the key of its node, the tenant, and the node's own fields. */
export type IncomingOrder = { key: string; a: string; [field: string]: unknown };

/** The last entry is the one on show. */
export const transaksiPasro = slice<{ dataFaktur: IncomingOrder[] }>(() => ({ dataFaktur: [] }), {
  [types.pasroDataFaktur]: (state, order: IncomingOrder) =>
    state.dataFaktur.some(({ key }) => key === order.key) ? state : { ...state, dataFaktur: [...state.dataFaktur, order] },
  [types.pasroRemovedFaktur]: (state, { key }: { key: string }) => ({
    ...state,
    dataFaktur: state.dataFaktur.filter((order) => order.key !== key),
  }),
  [types.pasroChangeIndexFaktur]: (state, shown: IncomingOrder) =>
    state.dataFaktur.length < 2 ? state : { ...state, dataFaktur: [shown, ...state.dataFaktur.slice(0, -1)] },
});

export const setDataFaktur = (payload: IncomingOrder) => ({ type: types.pasroDataFaktur, payload });
export const removedFaktur = (payload: IncomingOrder) => ({ type: types.pasroRemovedFaktur, payload });
/** Puts the order on show behind the others. */
export const changeIndex = (payload: IncomingOrder) => ({ type: types.pasroChangeIndexFaktur, payload });
