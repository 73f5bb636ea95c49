import { useEffect, useEffectEvent, useState } from 'react';

/**
 * What `load` gives for `what`: nothing before it has come, and nothing while `what` is empty or missing. An answer for what was there
 * before is dropped, and so is one that comes after the screen was left.
 *
 *   const photo = useLoaded(name, findPhoto) ?? greyPicture;
 *
 * A load that fails leaves nothing, either: where somebody waits for it, `load` has to catch that and give what to show then.
 */
export function useLoaded<What extends string | number, T>(
  what: What | null | undefined | false,
  load: (what: What) => Promise<T>,
): T | undefined {
  const [loaded, setLoaded] = useState<{ what: What; value: T }>();
  const ask = useEffectEvent(load);
  useEffect(() => {
    if (!what) return undefined;
    let wanted = true;
    ask(what).then(
      (value) => wanted && setLoaded({ what, value }),
      (error: Error) => console.log('not loaded:', error.message),
    );
    return () => {
      wanted = false;
    };
  }, [what]);
  return loaded?.what === what ? loaded?.value : undefined;
}
