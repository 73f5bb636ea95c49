import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { type Typed, typeOn } from '#/core/ui/dialog/scanning';

import { setTyping } from './typing';

/**
 * What is being typed in a field. `onDone` takes it once the field is left (`finish`), its screen closes, or a button asks
 * `finishTyping`; it says no when it refuses it.
 */
export function useTyped(onDone: (typed: Typed) => boolean) {
  const [typed, setTyped] = useState<string>();
  const latest = useRef<Typed>(undefined);
  const type = (next: string | undefined) => {
    latest.current = next === undefined ? undefined : typeOn(latest.current, next);
    setTyped(next);
    setTyping(next === undefined ? undefined : finish);
  };
  const finish = (): boolean => {
    const done = latest.current;
    if (!done) return true;
    type(undefined);
    return onDone(done);
  };
  // a screen that closes takes its field along without leaving it first
  const finishAtEnd = useEffectEvent(finish);
  useEffect(() => () => void finishAtEnd(), []);
  return { typed, type, finish };
}
