import { useEffect, useEffectEvent, useRef } from 'react';
import { AppState } from 'react-native';

import type { Navigation } from '#/core/navigation/types';

import { useReturn } from './useReturn';

const old = 5 * 60_000;

/** Runs `fn` when the user comes back to this screen, from another one or from another app, and what it shows may be old. */
export function useComeback(navigation: Navigation, fn: () => void): void {
  const last = useRef(0);
  useEffect(() => {
    last.current = Date.now();
  }, []);
  const run = () => {
    if (Date.now() - last.current < old) return;
    last.current = Date.now();
    fn();
  };
  useReturn(navigation, run);
  const back = useEffectEvent(run);
  useEffect(() => {
    const watch = AppState.addEventListener('change', (state) => {
      if (state === 'active' && navigation.isFocused()) back();
    });
    return () => watch.remove();
  }, [navigation]);
}
