import { use, useEffect, useEffectEvent } from 'react';

import { Covered } from './Area';
import { keepOff } from './TapShield';

/**
 * For what somebody waits for on the open screen. He may have tapped again however long after the first time: what is there once he no longer
 * waits takes no tap for a moment.
 */
export function useContentCame(waiting = true): void {
  const covered = use(Covered);
  const came = useEffectEvent(() => covered || keepOff(performance.now() + 500));
  useEffect(() => (waiting ? () => void came() : undefined), [waiting]);
}
