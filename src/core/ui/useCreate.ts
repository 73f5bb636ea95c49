import { useCallback, useRef } from 'react';

import type { Answer } from '#/core/server/answer';

/** Stands behind the text of a failure that may have left the new record behind. */
export const maybeSaved = 'Mungkin sudah tersimpan. Tekan lagi untuk memeriksa.';

/**
 * Makes a new record once, also when the answer gets lost: the next press first looks whether it is there.
 *
 *   const create = useCreate();
 *   const saved = await create({ look: () => findSlot(input), make: () => answerOf(client.mutate(...), 'jadOprTambah') });
 */
export function useCreate() {
  const doubtful = useRef(false);
  return useCallback(async ({ look, make }: { look: () => Promise<Answer<boolean>>; make: () => Promise<Answer<unknown>> }) => {
    if (doubtful.current) {
      const found = await look();
      if (found.kind !== 'done') return found;
      doubtful.current = false;
      if (found.data) return found;
    }
    const made = await make();
    doubtful.current = made.kind === 'failed';
    return made;
  }, []);
}
