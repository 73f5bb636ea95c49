import { NavigationContext } from '@react-navigation/native';
import { createContext, use, useEffect, useEffectEvent } from 'react';

export type Hear = (at: number) => unknown;

/** The lists that are searched together: those of all screens, or of one window, which leaves the ones below it alone. */
export const SearchedLists = createContext(new Set<Hear>());

/**
 * Gives what to call when somebody has sent off a search, or scanned a code to look for. If it is what he looked for before, no list would ask
 * again, though what wasn't there may have come. A new one is drawn first.
 */
export function useSearching(): () => void {
  const lists = use(SearchedLists);
  return () => {
    const at = performance.now();
    setTimeout(() => lists.forEach((list) => list(at)), 50);
  };
}

/** Runs `fn` after each search on the screen in sight, with its time. */
export function useSearched(fn: Hear): void {
  const lists = use(SearchedLists);
  const navigation = use(NavigationContext);
  const hear = useEffectEvent((at: number) => navigation?.isFocused() !== false && fn(at));
  useEffect(() => {
    const list = (at: number) => void hear(at);
    lists.add(list);
    return () => void lists.delete(list);
  }, [lists]);
}
