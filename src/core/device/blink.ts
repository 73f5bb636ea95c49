import { useEffect, useRef } from 'react';
import { Animated, Easing } from 'react-native';

import { look } from '#/core/ui/look';

/** Styles of what blinks between red and white: in each 1.2 seconds there and back, for the first time after as long. */
export function useBlink(still: boolean) {
  const value = useRef(new Animated.Value(0)).current;
  useEffect(() => {
    if (still) return undefined;
    const blinking = Animated.loop(Animated.timing(value, { toValue: 2, duration: 1200, easing: Easing.linear, useNativeDriver: true }));
    const begin = setTimeout(() => blinking.start(), 1200);
    return () => {
      clearTimeout(begin);
      blinking.stop();
      value.setValue(0);
    };
  }, [value, still]);
  const between = (from: string, to: string) => value.interpolate({ inputRange: [0, 1, 2], outputRange: [from, to, from] });
  return {
    ground: { backgroundColor: between(look.danger, look.white) },
    text: { color: between(look.white, look.danger) },
    shown: { opacity: value.interpolate({ inputRange: [0, 1, 2], outputRange: [0, 1, 0] }) },
  };
}
