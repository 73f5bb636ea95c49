import { type ReactNode, useEffect, useRef, useState } from 'react';
import { type GestureResponderEvent, PanResponder, type PanResponderGestureState, StyleSheet, View } from 'react-native';

/** It can, but takes seconds to notice that a page has turned. */
export const pagerSwipes = false;

const sideways = (_: GestureResponderEvent, { dx, dy }: PanResponderGestureState) => Math.abs(dx) > 12 && Math.abs(dx) > 2 * Math.abs(dy);

export const SideSwipe = ({ onSwipe, children }: { onSwipe: (step: 1 | -1) => void; children: ReactNode }) => {
  const latest = useRef(onSwipe);
  useEffect(() => {
    latest.current = onSwipe;
  });
  const [{ panHandlers }] = useState(() =>
    PanResponder.create({
      onMoveShouldSetPanResponderCapture: sideways,
      onPanResponderRelease: (_, { dx }) => {
        if (Math.abs(dx) > 60) latest.current(dx < 0 ? 1 : -1);
      },
    }),
  );
  return (
    <View style={styles.page} {...panHandlers}>
      {children}
    </View>
  );
};

const styles = StyleSheet.create({ page: { flex: 1 } });
