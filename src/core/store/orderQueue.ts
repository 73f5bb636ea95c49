import { append, slice } from './slice';
import { types } from './types';

/** An incoming order of the online store: the key of its node, the tenant, and the node's own fields. */
export type IncomingOrder = { key: string; a: string; [field: string]: unknown };

/** The last entry is the one on show. */
export const transaksiPasro = slice<{ dataFaktur: IncomingOrder[] }>(() => ({ dataFaktur: [] }), {
  [types.pasroDataFaktur]: append('dataFaktur'),
  [types.pasroRemovedFaktur]: (state, { key }: { key: string }) => ({
    ...state,
    dataFaktur: state.dataFaktur.filter((order) => order.key !== key),
  }),
  [types.pasroChangeIndexFaktur]: (state, shown: IncomingOrder) =>
    state.dataFaktur.length < 2 ? state : { ...state, dataFaktur: [shown, ...state.dataFaktur.slice(0, -1)] },
});
