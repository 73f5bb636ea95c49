import { useLayoutEffect, useRef } from 'react';

/**
 * A phone hands over several events at once: without waiting, what is done at the end of the typing would know the text only as it
 * was before the last keys.
 */
export function useOnceDrawn<E extends object>(take: ((event: E) => void) | undefined): (event: E) => void {
  const drawn = useRef(take);
  useLayoutEffect(() => {
    drawn.current = take;
  });
  return (event) => {
    // the phone uses the event again for others
    const kept = { ...event };
    void Promise.resolve().then(() => drawn.current?.(kept));
  };
}
