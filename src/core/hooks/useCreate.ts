import { useCallback, useRef } from 'react';

import { systemAlert } from '#/core/device/alert';
import type { Answer } from '#/core/server/answer';
import { snackHide } from '#/core/ui/toast';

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
  /**
   * The ids of what looks the same and was there before, where only that tells the new record from others. Without them nothing is
   * sent.
   */
  others?: () => Promise<number[]>;
  /** What is there with the entry of any of these earlier tries, but for the others; rejects when nobody can tell. */
  look: (tried: E[], others: readonly number[]) => Promise<R>;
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
  const known = useRef<number[]>([]);
  return useCallback(async <T, E, R>({ entry, left = [], others, look, make, correct }: Steps<T, E, R>): Promise<Answer<T | undefined>> => {
    // what the last try said would stand over the end of this one
    snackHide();
    const earlier = [...new Set([...left, ...doubtful.current])] as E[];
    const isSame = (one: E) => JSON.stringify(one) === JSON.stringify(entry);
    const before = async () => {
      const found = earlier.length ? await look(earlier, known.current) : undefined;
      if (!found && others && !earlier.some(isSame)) known.current.push(...(await others()));
      return found;
    };
    const looked = await before().then(
      (found) => ({ found }),
      (error: Error) => ({ error }),
    );
    // nothing was sent
    if ('error' in looked) return { kind: 'failed', error: looked.error };
    const { found } = looked;
    const tried = [...earlier, entry as E];
    const saved = found ? await (correct && !earlier.every(isSame) ? correct(found, tried) : done) : await make();
    // a refusal says nothing about an earlier try
    if (saved.kind !== 'refused') doubtful.current = saved.kind === 'failed' ? tried : [];
    return saved;
  }, []);
}
