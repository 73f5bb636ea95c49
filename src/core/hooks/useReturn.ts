import { useEffect, useEffectEvent } from 'react';

import type { Navigation } from '#/core/navigation/types';

/** Runs `fn` whenever the user comes back from a screen above this one: what it shows may have changed there. */
export function useReturn(navigation: Pick<Navigation, 'addListener'>, fn: () => void): void {
  const back = useEffectEvent(fn);
  useEffect(() => {
    let left = false;
    const ends = [
      navigation.addListener('blur', () => (left = true)),
      navigation.addListener('focus', () => {
        if (left) back();
        left = false;
      }),
    ];
    return () => ends.forEach((end) => end());
  }, [navigation]);
}
