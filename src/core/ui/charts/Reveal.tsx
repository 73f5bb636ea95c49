import { useEffect, useRef } from 'react';
import { Animated, StyleSheet } from 'react-native';

import { nativeDriver } from '#/core/device/animation';

/** Uncovers a drawing on white ground once, when it first shows: from the left, or from the bottom up. */
export const Reveal = ({ from, time }: { from: 'left' | 'bottom'; time: number }) => {
  const covered = useRef(new Animated.Value(1)).current;
  useEffect(() => {
    const uncover = Animated.timing(covered, { toValue: 0, duration: time, useNativeDriver: nativeDriver });
    uncover.start();
    return () => uncover.stop();
  }, [covered, time]);
  const cover =
    from === 'left' ? [styles.left, { transform: [{ scaleX: covered }] }] : [styles.bottom, { transform: [{ scaleY: covered }] }];
  return <Animated.View style={[styles.cover, cover]} />;
};

/** Twice as large as the drawing, so that it shrinks towards the drawing's far edge. */
const styles = StyleSheet.create({
  cover: { position: 'absolute', backgroundColor: 'white', pointerEvents: 'none' },
  left: { top: 0, bottom: 0, left: 0, width: '200%' },
  bottom: { left: 0, right: 0, bottom: 0, height: '200%' },
});
