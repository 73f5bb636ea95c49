import { useEffect, useEffectEvent, useState } from 'react';

import type { SessionKey } from '#/core/session/accounts';
import { readSession } from '#/core/session/session';

/** The texts of these keys at the moment the screen opened; nothing until they have been read. */
export function useSession<K extends SessionKey>(...keys: K[]): Record<K, string> | undefined {
  const [session, setSession] = useState<Record<K, string>>();
  const read = useEffectEvent(() => readSession(...keys));
  useEffect(() => {
    read().then(setSession, (error: Error) => console.log('session:', error.message));
  }, []);
  return session;
}
