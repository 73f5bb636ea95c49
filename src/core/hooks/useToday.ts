import { NavigationContext } from '@react-navigation/native';
import dayjs from 'dayjs';
import { useContext, useEffect, useState } from 'react';
import { AppState } from 'react-native';

import { getSekarang } from '#/core/format/dates';

const today = () => getSekarang(undefined, true);
/** The servers count their days in Jakarta, seven hours ahead of UTC. */
const serversToday = () => new Date(Date.now() + 7 * 3_600_000).toISOString().slice(0, 10);
const thisMinute = () => getSekarang().slice(0, 16);

/** An app stays open for days: who comes back to it, or to the screen, finds the new time, and so does who never left. */
function useClock(unit: 'day' | 'minute', read: () => string): string {
  const navigation = useContext(NavigationContext);
  const [, setSeen] = useState(read);
  useEffect(() => {
    let end: ReturnType<typeof setTimeout>;
    const look = () => {
      setSeen(read());
      clearTimeout(end);
      end = setTimeout(look, dayjs().endOf(unit).diff() + 1);
    };
    look();
    const watch = AppState.addEventListener('change', look);
    const stop = navigation?.addListener('focus', look);
    return () => {
      clearTimeout(end);
      watch.remove();
      stop?.();
    };
  }, [navigation, unit, read]);
  return read();
}

/** Today as 2024-01-05, also after midnight. */
export const useToday = (): string => useClock('day', today);

/** The day that a server means by "today" when nobody tells it one: it is an hour or two late in the east of the country. */
export const useServersToday = (): string => useClock('minute', serversToday);

/** For what depends on the time of day: draws it again with each minute. */
export const useMinute = (): string => useClock('minute', thisMinute);
