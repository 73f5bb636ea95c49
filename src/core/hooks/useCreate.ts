import { useCallback, useRef } from 'react';

import type { Answer } from '#/core/server/answer';

/** Stands behind the text of a failure that may have left the new record behind. */
export const maybeSaved = 'Mungkin sudah tersimpan. Tekan lagi untuk memeriksa.';

type Steps<T> = {
  /** Whether the record is there; rejects when nobody can tell. */
  look: () => Promise<boolean>;
  make: () => Promise<Answer<T>>;
};

/**
 * Makes a new record once, also when the answer gets lost: the next press first looks whether it is there.
 *
 *   const create = useCreate();
 *   const saved = await create({ look: () => findSlot(input), make: () => answerOf(client.mutate(...), 'jadOprTambah') });
 */
export function useCreate() {
  const doubtful = useRef(false);
  return useCallback(async <T>({ look, make }: Steps<T>): Promise<Answer<T | undefined>> => {
    if (doubtful.current) {
      try {
        if (await look()) {
          doubtful.current = false;
          return { kind: 'done', data: undefined };
        }
      } catch (error) {
        return { kind: 'failed', error: error as Error };
      }
    }
    const made = await make();
    // a refusal says nothing about an earlier try
    if (made.kind !== 'refused') doubtful.current = made.kind === 'failed';
    return made;
  }, []);
}
