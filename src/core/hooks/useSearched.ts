import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useEffectEvent } from 'react';

const lists = new Set<() => void>();

/**
 * Somebody has sent off a search, or scanned a code. If it is what he looked for before, no list would ask again, though what wasn't there may
 * have come. The new text is drawn first.
 */
export const searched = () => void setTimeout(() => lists.forEach((list) => list()), 50);

/** Runs `fn` after each search on the screen in sight. */
export function useSearched(fn: () => unknown): void {
  const navigation = useContext(NavigationContext);
  const hear = useEffectEvent(() => navigation?.isFocused() !== false && fn());
  useEffect(() => {
    const list = () => void hear();
    lists.add(list);
    return () => void lists.delete(list);
  }, []);
}
