import { readSession } from '#/core/session/session';

import { notFetched, promiseForms, slice } from './slice';
import { types } from './types';

/** The session values that the store copies. No screen reads them there: who is signed in is told by `#/core/session/session`. */
const localKeys = ['appid', 'gr_id', 'app_jenis', 'domain', 'uid', 'nama_lengkap', 'username', 'kl_id', 'reg'] as const;

type LocalData = Partial<Record<(typeof localKeys)[number], string | null>>;
type Pairs = readonly (readonly [string, string | null])[];

type State = typeof notFetched & { localdata: LocalData; localstorage: LocalData };

const pick = (value: (key: (typeof localKeys)[number], at: number) => string | null | undefined): LocalData =>
  Object.fromEntries(localKeys.map((key, at) => [key, value(key, at)]));

const readFailed = () => 'error';

export const localdataReducer = slice<State>(() => ({ ...notFetched, localdata: {}, localstorage: {} }), {
  ...promiseForms<State, Pairs>(types.localStorage, (_, pairs) => ({ localdata: pick((_key, at) => pairs[at]?.[1]) }), readFailed),
  [types.getlocalstorage]: (state, values: LocalData) => ({
    ...state,
    fetching: false,
    fetched: true,
    localstorage: pick((key) => values[key]),
  }),
  ...promiseForms<State, Pairs>(
    types.uidAct,
    (_, pairs) => ({ localdata: { uid: pairs[0]?.[1], nama_lengkap: pairs[1]?.[1] } }),
    readFailed,
  ),
});

const readPairs = async (): Promise<Pairs> => {
  const texts = await readSession(...localKeys);
  return localKeys.map((key) => [key, texts[key] || null]);
};

/** Copies the session's values from the phone into the store. */
export const getLocalData = () => ({ type: types.localStorage, payload: readPairs() });

/** Copies them from a record at hand. @unused */
export const getLocalstorage = (payload: LocalData) => ({ type: types.getlocalstorage, payload });
