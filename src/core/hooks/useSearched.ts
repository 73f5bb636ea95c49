import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useEffectEvent } from 'react';

type Hear = (at: number) => unknown;
const lists = new Set<Hear>();

/**
 * Somebody has sent off a search, or scanned a code to look for. If it is what he looked for before, no list would ask again, though what
 * wasn't there may have come. A new one is drawn first.
 */
export function searched(): void {
  const at = performance.now();
  setTimeout(() => lists.forEach((list) => list(at)), 50);
}

/** Runs `fn` after each search on the screen in sight, with its time. */
export function useSearched(fn: Hear): void {
  const navigation = useContext(NavigationContext);
  const hear = useEffectEvent((at: number) => navigation?.isFocused() !== false && fn(at));
  useEffect(() => {
    const list = (at: number) => void hear(at);
    lists.add(list);
    return () => void lists.delete(list);
  }, []);
}
