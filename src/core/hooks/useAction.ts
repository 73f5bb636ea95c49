import { useCallback, useEffect, useRef, useState } from 'react';

/**
 * Runs one thing at a time: while it runs, a further call does nothing and gives nothing. The lock always opens at the
 * end, also after a failure, which goes on to the caller.
 *
 *   const [pay, paying] = useAction(async () => {...});
 */
export function useAction<A extends unknown[], R>(action: (...args: A) => Promise<R>): [(...args: A) => Promise<R | undefined>, boolean] {
  const [running, setRunning] = useState(false);
  const locked = useRef(false);
  const latest = useRef(action);
  useEffect(() => {
    latest.current = action;
  });
  const run = useCallback(async (...args: A) => {
    if (locked.current) return undefined;
    locked.current = true;
    setRunning(true);
    try {
      return await latest.current(...args);
    } finally {
      locked.current = false;
      setRunning(false);
    }
  }, []);
  return [run, running];
}
