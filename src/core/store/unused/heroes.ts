import { notFetched, promiseForms, slice } from '#/core/store/slice';
import { types } from '#/core/store/types';

type State = typeof notFetched & { heroes: unknown[]; hero: object };

export const katesRedecer = slice<State>(() => ({ ...notFetched, heroes: [], hero: {} }), {
  ...promiseForms<State, unknown[]>(types.katesAct, (_, heroes) => ({ heroes })),
});
