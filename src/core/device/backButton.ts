import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useEffectEvent } from 'react';
import { BackHandler } from 'react-native';

/** Runs on the phone's back button. Whoever came last is asked first; true means that it is dealt with. */
export function useBackHandler(fn: () => boolean, { onlyFocused = true } = {}) {
  const navigation = useContext(NavigationContext);
  const back = useEffectEvent(() => (onlyFocused && navigation && !navigation.isFocused() ? false : fn()));
  useEffect(() => {
    const listener = BackHandler.addEventListener('hardwareBackPress', () => back());
    return () => listener.remove();
  }, []);
}
