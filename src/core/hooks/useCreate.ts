import { useCallback, useRef } from 'react';

import type { Answer } from '#/core/server/answer';

/** Stands behind the text of a failure that may have left the new record behind. */
export const maybeSaved = 'Mungkin sudah tersimpan. Tekan lagi untuk memeriksa.';

type Steps<T, E> = {
  /** What the record consists of, where the user may have changed it since an earlier try. */
  entry?: E;
  /** Whether the record is there, with the entry of any of these tries, this one included; rejects when nobody can tell. */
  look: (tried: E[]) => Promise<boolean>;
  make: () => Promise<Answer<T>>;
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
  return useCallback(async <T, E>({ entry, look, make }: Steps<T, E>): Promise<Answer<T | undefined>> => {
    const tried = [...doubtful.current, entry] as E[];
    if (tried.length > 1) {
      try {
        if (await look(tried)) {
          doubtful.current = [];
          return { kind: 'done', data: undefined };
        }
      } catch (error) {
        doubtful.current = tried;
        return { kind: 'failed', error: error as Error };
      }
    }
    const made = await make();
    // a refusal says nothing about an earlier try
    if (made.kind !== 'refused') doubtful.current = made.kind === 'failed' ? tried : [];
    return made;
  }, []);
}
