import { useCallback, useRef } from 'react';

import { systemAlert } from '#/core/device/alert';
import type { Answer } from '#/core/server/answer';

/** Stands behind the text of a failure that may have left the new record behind. */
export const maybeSaved = 'Mungkin sudah tersimpan. Tekan lagi untuk memeriksa.';

const done = { kind: 'done', data: undefined } as const;

const savedEarlier = (name: string | null): string =>
  `"${name}" sudah tersimpan pada percobaan sebelumnya. Perubahan sesudahnya mungkin belum tersimpan.`;

/** Stands in place of a correction where the server has none. */
export function tellOfEarlier(name: string | null): Promise<typeof done> {
  systemAlert('', savedEarlier(name));
  return Promise.resolve(done);
}

type Steps<T, E, R> = {
  /** What the record consists of, where the user may have changed it since an earlier try. */
  entry?: E;
  /** Entries of tries without an answer whose form was left since: this one is the same again. */
  left?: E[];
  /** What is there with the entry of any of these earlier tries; rejects when nobody can tell. */
  look: (tried: E[]) => Promise<R>;
  make: () => Promise<Answer<T>>;
  /** Gives what was found the present entry, which `tried` ends with, if an earlier try had another one. */
  correct?: (found: NonNullable<R>, tried: E[]) => Promise<Answer<T | undefined>>;
};

/**
 * Makes a new record once, also when the answer gets lost: the next press first looks whether it is there.
 *
 *   const create = useCreate();
 *   const saved = await create({ look: () => findSlot(input), make: () => answerOf(client.mutate(...), 'jadOprTambah') });
 */
export function useCreate() {
  /** The entries of tries without an answer: each may be there. */
  const doubtful = useRef<unknown[]>([]);
  return useCallback(async <T, E, R>({ entry, left = [], look, make, correct }: Steps<T, E, R>): Promise<Answer<T | undefined>> => {
    const tried = [...new Set([...left, ...doubtful.current]), entry] as E[];
    const save = async (): Promise<Answer<T | undefined>> => {
      if (tried.length === 1) return make();
      const looked = await look(tried.slice(0, -1)).then(
        (found) => ({ found }),
        (error: Error) => ({ error }),
      );
      if ('error' in looked) return { kind: 'failed', error: looked.error };
      if (!looked.found) return make();
      const isCorrected = new Set(tried.map((one) => JSON.stringify(one))).size > 1;
      return correct && isCorrected ? correct(looked.found, tried) : done;
    };
    const saved = await save();
    // a refusal says nothing about an earlier try
    if (saved.kind !== 'refused') doubtful.current = saved.kind === 'failed' ? tried : [];
    return saved;
  }, []);
}
