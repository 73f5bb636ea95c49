import { NavigationContext } from '@react-navigation/native';
import { use, useCallback } from 'react';
import { AppState } from 'react-native';

/** Gives what says whether this screen is on top, and the app in front. */
export function useInSight(): () => boolean {
  const navigation = use(NavigationContext);
  return useCallback(() => AppState.currentState === 'active' && navigation?.isFocused() === true, [navigation]);
}
