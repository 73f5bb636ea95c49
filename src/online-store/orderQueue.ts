import { slice } from '#/core/store/slice';
import { types } from '#/core/store/types';

/** An incoming order of the online store: the key of its node, the tenant, and the node's own fields. */
export type IncomingOrder = {
  key: string;
  a: string;
  /** What the server says of it, once it has said so. Only then can it be shown. */
  order?: { apistatus: number; [field: string]: unknown };
  /** Not for this user: another doctor's, or one that he has put away. */
  closed?: boolean;
  /** An answer to it takes long, or got lost: the user may have to go on with something else. */
  mayWait?: boolean;
  [field: string]: unknown;
};

export type OrderQueue = {
  dataFaktur: IncomingOrder[];
  /** The key of the order that the user is answering: no newer one takes its place meanwhile. */
  held?: string;
};

type Change = Pick<IncomingOrder, 'key' | 'order' | 'closed' | 'mayWait'>;

const others = ({ dataFaktur }: OrderQueue, { key }: { key: string }) => dataFaktur.filter((order) => order.key !== key);

export const transaksiPasro = slice<OrderQueue>(() => ({ dataFaktur: [] }), {
  [types.pasroDataFaktur]: (state, order: IncomingOrder) =>
    state.dataFaktur.some(({ key }) => key === order.key) ? state : { ...state, dataFaktur: [...state.dataFaktur, order] },
  [types.pasroRemovedFaktur]: (state, order: { key: string }) => ({
    dataFaktur: others(state, order),
    held: state.held === order.key ? undefined : state.held,
  }),
  [types.pasroChangeIndexFaktur]: (state, { key }: { key: string }) => {
    const order = state.dataFaktur.find((one) => one.key === key);
    return order ? { ...state, dataFaktur: [order, ...others(state, order)] } : state;
  },
  [types.pasroChangeFaktur]: (state, change: Change) => ({
    ...state,
    dataFaktur: state.dataFaktur.map((order) => (order.key === change.key ? { ...order, ...change } : order)),
  }),
  [types.pasroHoldFaktur]: (state, { key, held }: { key: string; held: boolean }) => {
    if (held) return { ...state, held: key };
    return state.held === key ? { ...state, held: undefined } : state;
  },
});

export const setDataFaktur = (payload: IncomingOrder) => ({ type: types.pasroDataFaktur, payload });
export const removedFaktur = (payload: { key: string }) => ({ type: types.pasroRemovedFaktur, payload });
/** Puts an order behind the others. */
export const changeIndex = (payload: { key: string }) => ({ type: types.pasroChangeIndexFaktur, payload });
export const changeFaktur = (payload: Change) => ({ type: types.pasroChangeFaktur, payload });
/** From the first tap on an order until its forms are closed again. */
export const holdFaktur = (key: string) => ({ type: types.pasroHoldFaktur, payload: { key, held: true } });
/** A late answer to one order doesn't let go of the next, which the user is answering by now. */
export const releaseFaktur = (key: string) => ({ type: types.pasroHoldFaktur, payload: { key, held: false } });

/** The newest order that can be shown, unless the user is answering another. */
export function orderOnShow({ dataFaktur, held }: OrderQueue): IncomingOrder | undefined {
  const ready = dataFaktur.filter(({ order, closed }) => order && !closed);
  return ready.find(({ key }) => key === held) ?? ready.at(-1);
}
