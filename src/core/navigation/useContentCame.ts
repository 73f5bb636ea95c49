import { use, useEffect, useEffectEvent } from 'react';

import { Covered } from './Area';
import { contentCame } from './TapShield';

/** For what somebody waits for on the open screen: what is there once he no longer waits takes no tap for a moment. */
export function useContentCame(waiting = true): void {
  const covered = use(Covered);
  const came = useEffectEvent(() => covered || contentCame());
  useEffect(() => (waiting ? () => void came() : undefined), [waiting]);
}
