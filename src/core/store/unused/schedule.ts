import { notFetched, promiseForms, slice } from '#/core/store/slice';
import { types } from '#/core/store/types';

type State = typeof notFetched & { appid: string; uid: string };

export const appaReducer = slice<State>(() => ({ ...notFetched, appid: '', uid: '' }), {
  ...promiseForms<State, [string, string][]>(types.appacmbjadwal, (_, pairs) => ({
    appid: pairs[0]?.[1],
    uid: pairs[1]?.[1],
  })),
});
