import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useEffectEvent } from 'react';

import { navigation } from '#/core/navigation/container';

const handlers: (() => boolean)[] = [];
const dealtWith = () => [...handlers].reverse().some((handler) => handler());
const dialogOpen = () => document.querySelector('[aria-modal="true"]') !== null;

// an open dialog has the key for itself; it listens for the release too, but later than this
document.addEventListener(
  'keyup',
  (event) => {
    if (event.key !== 'Escape' || dialogOpen()) return;
    // a dialog that this opens must not take the same key press for its own
    if (dealtWith()) event.stopPropagation();
  },
  true,
);

// The browser's Back button: each press uses up an entry of the page's own history. A browser passes over entries that were
// made without the user, so there is a stock of them, filled up at each tap and key.
const stock = 10;
const entry = () => (history.state as { entry?: number } | null)?.entry ?? 0;
let at = entry();
const fillUp = () => {
  while (at < stock) history.pushState({ entry: ++at }, '');
};
document.addEventListener('click', fillUp, true);
document.addEventListener('keydown', fillUp, true);
// who was quick has tapped before this was there
if (navigator.userActivation?.hasBeenActive) fillUp();

window.addEventListener('popstate', () => {
  const back = entry() < at;
  at = entry();
  if (!back) return;
  if (dialogOpen()) document.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape' }));
  else if (dealtWith()) return;
  else if (navigation.isReady() && navigation.canGoBack()) navigation.goBack();
  // nothing is left to go back to: out of the app
  else history.go(-at - 1);
});

/** Runs on the Escape key and on the browser's Back button. Whoever came last is asked first; true means that it is dealt with. */
export function useBackHandler(fn: () => boolean, { onlyFocused = true } = {}) {
  const parent = useContext(NavigationContext);
  const back = useEffectEvent(() => (onlyFocused && parent && !parent.isFocused() ? false : fn()));
  useEffect(() => {
    const handler = () => back();
    handlers.push(handler);
    return () => {
      handlers.splice(handlers.indexOf(handler), 1);
    };
  }, []);
}
