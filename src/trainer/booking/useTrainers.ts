import { useEffect, useState } from 'react';

import { calcDistanceGmaps, type Point } from '#/core/server/maps';
import { followBlocked, followTrainers, type Trainer } from '#/trainer/records';
import { timeBy, useServerClock } from '#/trainer/useServerClock';

export type Near = Trainer & { /** By road, in kilometres. */ jarak: number; jaraktext?: string };

const day = 86_400_000;

/** A trainer's way is asked for once, for as long as he stays where he is. */
function measure(from: Point) {
  const known = new Map<string, ReturnType<typeof calcDistanceGmaps>>();
  return async (trainer: Trainer): Promise<Near | 'unreachable' | 'lost'> => {
    const place = `${trainer.lat},${trainer.lng}`;
    if (!known.has(place)) known.set(place, calcDistanceGmaps(from.latitude, from.longitude, trainer.lat, trainer.lng));
    const way = await known.get(place);
    if (way?.status !== 'OK' || !('distance' in way)) {
      known.delete(place);
      return !way || way.status === 'FAIL_RESULTS' ? 'lost' : 'unreachable';
    }
    return { ...trainer, jarak: (way.distance?.value || 1) / 1000, jaraktext: way.distance?.text };
  };
}

/** Trainers who can be booked now, the nearest first; nothing until that is known. Without an answer about any way it has `failed`. */
export function useTrainers(asal: Point, uid: string | undefined) {
  const [near, setNear] = useState<Near[] | 'failed'>();
  const [tries, setTries] = useState(0);
  const [blocked, setBlocked] = useState<Record<string, number>>();
  const clock = useServerClock();
  const { latitude, longitude } = asal;

  useEffect(() => {
    const wayTo = measure({ latitude, longitude });
    let passes = 0;
    const end = followTrainers(async (all) => {
      const pass = (passes += 1);
      const free = all.filter(
        ({ status, uData, lat, lng }) =>
          status === 'online' && Number(uData?.ustatus) === 3 && uData.uid && uData.utglreg && Number(lat) && Number(lng),
      );
      const ways = await Promise.all(free.map(wayTo));
      // the latest news count, whichever distances came last
      if (pass !== passes) return;
      const found = ways.filter((one) => typeof one === 'object').sort((one, other) => one.jarak - other.jarak);
      setNear(found.length === 0 && ways.includes('lost') ? 'failed' : found);
    });
    return () => {
      passes = -1;
      end();
    };
  }, [latitude, longitude, tries]);
  useEffect(() => (uid === undefined ? undefined : followBlocked(uid, setBlocked)), [uid]);

  const again = () => {
    setNear(undefined);
    setTries(tries + 1);
  };
  if (near === 'failed' || !near || !blocked) return { failed: near === 'failed', again };
  // until the clock is heard, every entry counts as a recent one
  const isBlocked = ({ uData }: Trainer) => uData.uid in blocked && !(clock && blocked[uData.uid]! + day <= timeBy(clock));
  return { trainers: near.filter((trainer) => !isBlocked(trainer)), failed: false, again };
}
