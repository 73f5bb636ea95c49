import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useEffectEvent, useRef } from 'react';
import { AppState } from 'react-native';

/** Runs `fn` when the user comes back to this screen, from another one or from another app, and what it shows is as old as `old`. */
export function useComeback(fn: () => unknown, old = 5 * 60_000): void {
  const navigation = useContext(NavigationContext);
  const last = useRef(0);
  const back = useEffectEvent(() => {
    if (Math.abs(Date.now() - last.current) < old) return;
    last.current = Date.now();
    fn();
  });
  useEffect(() => {
    last.current = Date.now();
    const end = navigation?.addListener('focus', () => back());
    const watch = AppState.addEventListener('change', (state) => {
      if (state === 'active' && navigation?.isFocused()) back();
    });
    return () => {
      end?.();
      watch.remove();
    };
  }, [navigation]);
}
