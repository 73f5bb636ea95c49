import { notFetched, promiseForms, slice } from './slice';
import { types } from './types';

type State = typeof notFetched & { heroes: unknown[]; hero: object };

export const katesRedecer = slice<State>(() => ({ ...notFetched, heroes: [], hero: {} }), {
  ...promiseForms<State, unknown[]>(types.katesAct, (_, heroes) => ({ heroes })),
});
