import { useEffect, useRef } from 'react';
import { Animated, Easing, StyleSheet, useWindowDimensions, View } from 'react-native';

import { nativeDriver } from '#/core/device/animation';
import { look } from '#/core/ui/look';

/** Runs across the top of a page that is on its way. */
export const LoadingBar = () => {
  const { width } = useWindowDimensions();
  const way = useRef(new Animated.Value(0)).current;
  useEffect(() => {
    const run = Animated.loop(
      Animated.timing(way, { toValue: 1, duration: 1200, easing: Easing.inOut(Easing.ease), useNativeDriver: nativeDriver }),
    );
    run.start();
    return () => run.stop();
  }, [way]);
  const translateX = way.interpolate({ inputRange: [0, 1], outputRange: [-width / 3, width] });
  return (
    <View role="progressbar" aria-label="Memuat" style={styles.rail}>
      <Animated.View style={[styles.bar, { width: width / 3, transform: [{ translateX }] }]} />
    </View>
  );
};

const styles = StyleSheet.create({
  rail: { position: 'absolute', top: 0, left: 0, right: 0, height: 4, overflow: 'hidden', backgroundColor: look.tint },
  bar: { height: 4, backgroundColor: look.brand },
});
