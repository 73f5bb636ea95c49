import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';

import { handsFree } from '#/core/ui/dialog/scanning';

/** Runs `fn` every few minutes while this screen stays in sight and nobody types or taps there: others change what it shows. */
export function useWatched(fn: () => unknown, every = 3 * 60_000): void {
  const navigation = useContext(NavigationContext);
  const look = useEffectEvent(async () => {
    const isInSight = () => AppState.currentState === 'active' && navigation?.isFocused();
    if (!isInSight()) return;
    await handsFree();
    if (isInSight()) fn();
  });
  useEffect(() => {
    const timer = setInterval(() => void look(), every);
    return () => clearInterval(timer);
  }, [every]);
}
