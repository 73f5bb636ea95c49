import { notFetched, promiseForms, set, slice } from './slice';
import { types } from './types';

type State = typeof notFetched & { appid: string; datethick: Date };

/** `datethick` is the date that the clinic dashboard and the dental visits show. */
export const appidReducer = slice<State>(() => ({ ...notFetched, appid: '', datethick: new Date() }), {
  [types.setappdate]: set('datethick'),
  ...promiseForms<State, string>(types.appidAct, (_, appid) => ({ appid })),
});

export const setAppdate = (payload: Date) => ({ type: types.setappdate, payload });
