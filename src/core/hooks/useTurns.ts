import { useState } from 'react';

/** One thing after the other, in the order they come, however fast that is. */
export function useTurns() {
  const [turns] = useState(() => {
    let last: Promise<unknown> = Promise.resolve();
    return {
      /** Runs `turn` once all before it have ended, and resolves when it has, too. */
      take: (turn: () => unknown) => (last = last.then(turn).catch((error: Error) => console.log('turn:', error.message))),
      /** The end of those that have come up to now. */
      last: () => last,
    };
  });
  return turns;
}
