import { useEffect, useState } from 'react';

import { followClock, sampleClock } from './records';

/** A time that the server wrote down, and when this phone heard of it, by a clock that nobody can set. */
export type Sample = { time: number; at: number };

/** The server's time now: others write it down as well, so it counts from when it arrived. */
export const timeBy = ({ time, at }: Sample): number => time + performance.now() - at;

/** The server's clock; nothing until it has been heard, or while it isn't `wanted`. Each new sample draws the screen again. */
export function useServerClock({ wanted = true, every }: { wanted?: boolean; every?: number } = {}): Sample | undefined {
  const [sample, setSample] = useState<Sample>();
  useEffect(() => {
    if (!wanted) return;
    const end = followClock((time) => setSample((last) => (last?.time === time ? last : { time, at: performance.now() })));
    sampleClock();
    const timer = every === undefined ? undefined : setInterval(sampleClock, every);
    return () => {
      end();
      clearInterval(timer);
    };
  }, [wanted, every]);
  return sample;
}
