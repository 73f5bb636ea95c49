import { useEffect, useEffectEvent } from 'react';

import { handsFree } from '#/core/ui/dialog/scanning';

import { useInSight } from './useInSight';

/** Runs `fn` every few minutes while this screen stays in sight and nobody types or taps there: others change what it shows. */
export function useWatched(fn: () => unknown, every = 3 * 60_000): void {
  const isInSight = useInSight();
  const look = useEffectEvent(async () => {
    if (!isInSight()) return;
    await handsFree();
    if (isInSight()) fn();
  });
  useEffect(() => {
    const timer = setInterval(() => void look(), every);
    return () => clearInterval(timer);
  }, [every]);
}
