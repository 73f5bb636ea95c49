import { NavigationContext } from '@react-navigation/native';
import dayjs from 'dayjs';
import { useContext, useEffect, useState } from 'react';
import { AppState } from 'react-native';

import { getSekarang } from '#/core/format/dates';

const today = () => getSekarang(undefined, true);

/** Today as 2024-01-05. An app stays open for days: who comes back to it, or to the screen, finds the new day, and so does who never left. */
export function useToday(): string {
  const navigation = useContext(NavigationContext);
  const [seen, setSeen] = useState(today);
  useEffect(() => {
    const look = () => setSeen(today());
    const midnight = setTimeout(look, dayjs().endOf('day').diff() + 1);
    const watch = AppState.addEventListener('change', look);
    const end = navigation?.addListener('focus', look);
    return () => {
      clearTimeout(midnight);
      watch.remove();
      end?.();
    };
  }, [navigation, seen]);
  return today();
}
