import { useEffect, useEffectEvent, useState } from 'react';

/**
 * What `load` gives for `what`: nothing before it has come, and nothing while `what` is undefined or ''. An answer for what was there
 * before is dropped, and so is one that comes after the screen was left.
 *
 *   const photo = useLoaded(name, findPhoto) ?? greyPicture;
 */
export function useLoaded<What extends string | number | object, T>(
  what: What | undefined,
  load: (what: What) => Promise<T>,
): T | undefined {
  const [loaded, setLoaded] = useState<{ what: What; value: T }>();
  const ask = useEffectEvent(load);
  useEffect(() => {
    if (what === undefined || what === '') return undefined;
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
