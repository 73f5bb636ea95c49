import { useSyncExternalStore } from 'react';

/** A value that anything may change, also outside of a screen, and that screens follow. */
export function shared<T>(first: T) {
  let value = first;
  const listeners = new Set<() => void>();
  const listen = (listener: () => void) => {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  };
  return {
    get: () => value,
    set: (next: T) => {
      value = next;
      listeners.forEach((listener) => listener());
    },
    use: () => useSyncExternalStore(listen, () => value),
  };
}
