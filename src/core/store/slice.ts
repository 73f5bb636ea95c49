import type { Reducer, UnknownAction } from '@reduxjs/toolkit';

/** `never` lets each case name the payload that it answers. */
type Case<S> = (state: S, payload: never) => S;

/** A reducer from a table of cases. Most actions carry their value in `payload`. */
export const slice =
  <S>(initial: () => S, cases: Record<string, Case<S>>, field: 'payload' | 'data' = 'payload'): Reducer<S> =>
  (state = initial(), action: UnknownAction) => {
    const answer = Object.hasOwn(cases, action.type) ? cases[action.type] : undefined;
    return answer ? answer(state, action[field] as never) : state;
  };

type Change = { field: string; value?: unknown };

// The cases that most slices are made of. None changes a state in place.

export const merge = <S>(state: S, values: Partial<S>): S => ({ ...state, ...values });

export const set =
  <K extends string>(field: K) =>
  <S extends Record<K, unknown>>(state: S, value: S[K]): S => ({ ...state, [field]: value });

export const setField = <S>(state: S, { field, value }: Change): S => ({ ...state, [field]: value });

export const mergeIn =
  <K extends string>(record: K) =>
  <S extends Record<K, object>>(state: S, values: Partial<S[K]>): S => ({ ...state, [record]: { ...state[record], ...values } });

export const setIn =
  <K extends string>(record: K) =>
  <S extends Record<K, object>>(state: S, { field, value }: Change): S => ({
    ...state,
    [record]: { ...state[record], [field]: value },
  });

type Lists<K extends string> = Record<K, readonly unknown[]>;

export const append =
  <K extends string>(list: K) =>
  <S extends Lists<K>>(state: S, item: S[K][number]): S => ({ ...state, [list]: [...state[list], item] });

export const replaceAt = <T>(list: readonly T[], index: number, item: T): T[] => list.map((old, at) => (at === index ? item : old));

export const removeAt = <T>(list: readonly T[], index: number): T[] => list.filter((_, at) => at !== index);

type Fetching = { fetching: boolean; fetched: boolean; error: unknown };

export const notFetched: Fetching = { fetching: false, fetched: false, error: null };

/** The three forms of an action whose payload is a promise. */
export const promiseForms = <S extends Fetching, P = unknown>(
  type: string,
  fulfilled: (state: S, payload: P) => Partial<S>,
  rejected: (error: unknown) => unknown = (error) => error,
): Record<string, Case<S>> => ({
  [`${type}_PENDING`]: (state) => ({ ...state, fetching: true }),
  [`${type}_FULFILLED`]: (state, payload) => ({ ...state, fetching: false, fetched: true, ...fulfilled(state, payload) }),
  [`${type}_REJECTED`]: (state, error) => ({ ...state, fetching: false, error: rejected(error) }),
});
