import { useCallback, useEffect, useState } from 'react';

/** Loads what a screen shows when it opens, and again when it is pulled down. */
export function useReload(load: () => Promise<unknown>) {
  const [refreshing, setRefreshing] = useState(false);
  const run = useCallback(() => load().catch((error: Error) => console.log('load:', error.message)), [load]);
  useEffect(() => void run(), [run]);
  const refresh = useCallback(() => {
    setRefreshing(true);
    void run().finally(() => setRefreshing(false));
  }, [run]);
  return { refreshing, refresh };
}
