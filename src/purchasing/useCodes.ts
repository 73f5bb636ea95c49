import { useEffect, useMemo, useRef } from 'react';

import { useTurns } from '#/core/hooks/useTurns';
import { useScannedCodes } from '#/core/ui/dialog/ScannedCodes';
import { codeWaits } from '#/core/ui/dialog/scanning';
import type { Alerts } from '#/core/ui/dialog/useAlerts';

/** Each code is looked up after the one before. Those that come during a question wait until what it leads to is done. */
export function useCodes(lookUp: (code: string) => Promise<unknown>, ask: Alerts['ask']) {
  const turns = useTurns();
  const latest = useRef(lookUp);
  useEffect(() => {
    latest.current = lookUp;
  });
  const codes = useMemo(() => {
    let release = () => {};
    const hold = () => {
      // a double tap asks twice: the first question has no answer
      release();
      const held = new Promise<void>((done) => (release = done));
      void turns.take(() => held);
      return release;
    };
    return {
      add: (code: string) => void turns.take(codeWaits(() => latest.current(code))),
      /** Resolves once the codes up to now have been looked up. */
      done: turns.last,
      ask: (question: Parameters<Alerts['ask']>[0], yes: () => unknown, no?: () => unknown) => {
        const go = hold();
        const after = (answer?: () => unknown) => () => void Promise.resolve().then(answer).finally(go);
        ask(question, after(yes), after(no));
      },
    };
  }, [turns, ask]);
  useScannedCodes(codes.add);
  return codes;
}
