import { useEffect, useState } from 'react';

import { calcDistanceGmaps, type Point } from '#/core/server/maps';

import { followBlocked, followTrainers, type Trainer } from './records';
import { timeBy, useServerClock } from './useServerClock';

export type Near = Trainer & { /** By road, in kilometres. */ jarak: number; jaraktext?: string };

const day = 86_400_000;

/** A trainer's way is asked for once, for as long as he stays where he is. */
function measure(from: Point) {
  const known = new Map<string, ReturnType<typeof calcDistanceGmaps>>();
  return async (trainer: Trainer): Promise<Near | undefined> => {
    const place = `${trainer.lat},${trainer.lng}`;
    if (!known.has(place)) known.set(place, calcDistanceGmaps(from.latitude, from.longitude, trainer.lat, trainer.lng));
    const way = await known.get(place);
    if (way?.status !== 'OK' || !('distance' in way)) {
      known.delete(place);
      return undefined;
    }
    return { ...trainer, jarak: (way.distance?.value || 1) / 1000, jaraktext: way.distance?.text };
  };
}

/** Trainers who can be booked now, the nearest first; nothing until that is known. */
export function useTrainers(asal: Point, uid: string | undefined): Near[] | undefined {
  const [near, setNear] = useState<Near[]>();
  const [blocked, setBlocked] = useState<Record<string, number>>();
  const clock = useServerClock();
  const { latitude, longitude } = asal;

  useEffect(() => {
    const wayTo = measure({ latitude, longitude });
    let passes = 0;
    const end = followTrainers(async (all) => {
      const pass = (passes += 1);
      const free = all.filter(
        ({ status, uData, lat, lng }) => status === 'online' && Number(uData?.ustatus) === 3 && Number(lat) && Number(lng),
      );
      const found = (await Promise.all(free.map(wayTo))).filter((one) => one !== undefined);
      // the latest news count, whichever distances came last
      if (pass === passes) setNear(found.toSorted((one, other) => one.jarak - other.jarak));
    });
    return () => {
      passes = -1;
      end();
    };
  }, [latitude, longitude]);
  useEffect(() => (uid === undefined ? undefined : followBlocked(uid, setBlocked)), [uid]);

  if (!near || !blocked) return undefined;
  // until the clock is heard, every entry counts as a recent one
  const isBlocked = ({ uData }: Trainer) => uData.uid in blocked && !(clock && blocked[uData.uid]! + day <= timeBy(clock));
  return near.filter((trainer) => !isBlocked(trainer));
}
