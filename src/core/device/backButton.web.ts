import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useEffectEvent } from 'react';

const handlers: (() => boolean)[] = [];

// an open dialog has the key for itself; it listens for the release too, but later than this
document.addEventListener(
  'keyup',
  (event) => {
    if (event.key !== 'Escape' || document.querySelector('[aria-modal="true"]')) return;
    // a dialog that this opens must not take the same key press for its own
    if ([...handlers].reverse().some((handler) => handler())) event.stopPropagation();
  },
  true,
);

/** Runs on the Escape key. Whoever came last is asked first; true means that it is dealt with. */
export function useBackHandler(fn: () => boolean, { onlyFocused = true } = {}) {
  const navigation = useContext(NavigationContext);
  const back = useEffectEvent(() => (onlyFocused && navigation && !navigation.isFocused() ? false : fn()));
  useEffect(() => {
    const handler = () => back();
    handlers.push(handler);
    return () => {
      handlers.splice(handlers.indexOf(handler), 1);
    };
  }, []);
}
