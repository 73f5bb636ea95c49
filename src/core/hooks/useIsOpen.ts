import { useCallback, useEffect, useRef } from 'react';

/** For after an `await`: whether the screen, or the window, is still there. */
export function useIsOpen(): () => boolean {
  const open = useRef(true);
  useEffect(() => {
    open.current = true;
    return () => {
      open.current = false;
    };
  }, []);
  return useCallback(() => open.current, []);
}
