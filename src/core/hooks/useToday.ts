import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useState } from 'react';
import { AppState } from 'react-native';

import { getSekarang } from '#/core/format/dates';

const today = () => getSekarang(undefined, true);

/** Today as 2024-01-05. An app stays open for days: who comes back to it, or to the screen, finds the new day, and so does who never left. */
export function useToday(): string {
  const navigation = useContext(NavigationContext);
  const [, setSeen] = useState(today);
  useEffect(() => {
    const look = () => setSeen(today());
    // a timer for midnight would miss it when the phone corrects its clock meanwhile
    const timer = setInterval(look, 60_000);
    const watch = AppState.addEventListener('change', look);
    const end = navigation?.addListener('focus', look);
    return () => {
      clearInterval(timer);
      watch.remove();
      end?.();
    };
  }, [navigation]);
  return today();
}
