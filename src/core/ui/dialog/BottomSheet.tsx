import { type ReactNode, useEffect, useMemo, useRef } from 'react';
import { Animated, PanResponder, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { nativeDriver } from '#/core/device/animation';
import { look } from '#/core/ui/look';

import { Popup } from './Popup';
import type { Dialog } from './useDialog';

/** How long it takes to come and go. */
export const sheetTime = 400;

type Props = {
  /** `useDialog(sheetTime)` */
  dialog: Dialog;
  label: string;
  /** How much of the screen it takes; half unless told. */
  share?: number;
  children: ReactNode;
};

/** A window that slides over the lower part of the screen. Its handle pulls it down again. */
export const BottomSheet = ({ dialog: { phase, close }, label, share = 1 / 2, children }: Props) => (
  <Popup phase={phase} label={label} fadeIn={sheetTime} fadeOut={sheetTime} onPressOutside={() => close()} onBack={() => close()}>
    <Sheet open={phase === 'open'} close={close} share={share}>
      {children}
    </Sheet>
  </Popup>
);

const Sheet = ({ open, close, share, children }: { open: boolean; close: () => void; share: number; children: ReactNode }) => {
  const { top, bottom } = useSafeAreaInsets();
  const height = (useWindowDimensions().height - top) * share;
  const lowered = useRef(new Animated.Value(height)).current;
  useEffect(() => {
    const slide = Animated.timing(lowered, { toValue: open ? 0 : height, duration: sheetTime, useNativeDriver: nativeDriver });
    slide.start();
    return () => slide.stop();
  }, [open, height, lowered]);

  const drag = useMemo(() => {
    const raise = () => Animated.spring(lowered, { toValue: 0, useNativeDriver: nativeDriver }).start();
    return PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onPanResponderMove: (_, { dy }) => lowered.setValue(Math.max(0, dy)),
      onPanResponderRelease: (_, { dy, vy }) => (dy > height / 4 || vy > 0.5 ? close() : raise()),
      onPanResponderTerminate: raise,
    });
  }, [close, height, lowered]);

  return (
    <Animated.View style={[styles.sheet, { height, paddingBottom: bottom, transform: [{ translateY: lowered }] }]}>
      <View style={styles.handle} {...drag.panHandlers}>
        <View style={styles.bar} />
      </View>
      {children}
    </Animated.View>
  );
};

const styles = StyleSheet.create({
  sheet: {
    position: 'absolute',
    bottom: 0,
    alignSelf: 'center',
    width: '100%',
    maxWidth: 720,
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
    backgroundColor: look.white,
  },
  handle: { height: 32, alignItems: 'center', justifyContent: 'center', userSelect: 'none' },
  bar: { width: 44, height: 5, borderRadius: 3, backgroundColor: look.line },
});
