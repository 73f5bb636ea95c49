import { useIsFocused } from '@react-navigation/native';
import { useEffect, useMemo, useRef } from 'react';

import { useScannedCodes } from '#/core/ui/dialog/ScannedCodes';
import type { Alerts } from '#/core/ui/dialog/useAlerts';

/**
 * Codes come faster than answers: each is looked up after the one before. Those that come during a question wait until what
 * it leads to is done, and those that come during a question of a screen above wait for the way back.
 */
export function useCodes(lookUp: (code: string) => Promise<unknown>, ask: Alerts['ask']) {
  const last = useRef<Promise<unknown>>(Promise.resolve());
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
      last.current = last.current.then(() => held);
      return release;
    };
    return {
      add: (code: string) => {
        const next = () => latest.current(code);
        last.current = last.current.then(next, next);
      },
      /** Resolves once the codes up to now have been looked up. */
      done: () => last.current,
      ask: (question: Parameters<Alerts['ask']>[0], yes: () => unknown, no?: () => unknown) => {
        const go = hold();
        const after = (answer?: () => unknown) => () => void Promise.resolve().then(answer).finally(go);
        ask(question, after(yes), after(no));
      },
    };
  }, [ask]);

  const focused = useIsFocused();
  const early = useRef<string[]>([]);
  useEffect(() => {
    if (focused) early.current.splice(0).forEach(codes.add);
  }, [focused, codes]);
  useScannedCodes((code) => (focused ? codes.add(code) : early.current.push(code)));
  return codes;
}
