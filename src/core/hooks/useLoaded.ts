import { useEffect, useEffectEvent, useState } from 'react';

/** Some answers never come; who has been without a network waits no longer than this. */
const longestPause = 60_000;

/**
 * What `load` gives for `what`: nothing before it has come, and nothing while `what` is empty or missing. An answer for what was there
 * before is dropped, and so is one that comes after the screen was left.
 *
 *   const photo = useLoaded(name, findPhoto) ?? greyPicture;
 *
 * A load that fails leaves nothing, either: where somebody waits for it, `load` has to catch that and give what to show then. With
 * `again` one that fails, or gives nothing, is repeated after so many milliseconds, and then less and less often.
 */
export function useLoaded<What extends string | number, T>(
  what: What | null | undefined | false,
  load: (what: What) => Promise<T>,
  again?: number,
): T | undefined {
  const [loaded, setLoaded] = useState<{ what: What; value: T }>();
  const ask = useEffectEvent(load);
  useEffect(() => {
    if (!what) return undefined;
    let wanted = true;
    let timer: ReturnType<typeof setTimeout> | undefined;
    let pause = again;
    const repeat = () => {
      if (!wanted || !pause) return;
      timer = setTimeout(start, pause);
      pause = Math.min(2 * pause, longestPause);
    };
    const start = () => {
      ask(what).then(
        (value) => {
          if (!wanted) return;
          setLoaded({ what, value });
          if (value === undefined) repeat();
        },
        (error: Error) => {
          console.log('not loaded:', error.message);
          repeat();
        },
      );
    };
    start();
    return () => {
      wanted = false;
      clearTimeout(timer);
    };
  }, [what, again]);
  return loaded?.what === what ? loaded?.value : undefined;
}
