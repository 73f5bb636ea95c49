import { type ReactNode, use, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { Animated, KeyboardAvoidingView, Modal, Pressable, StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { nativeDriver } from '#/core/device/animation';
import { useBackHandler } from '#/core/device/backButton';
import { type Hear, SearchedLists } from '#/core/hooks/useSearched';
import { PhoneEdges } from '#/core/navigation/Area';
import { noteTap, sightChanged, TapShield, windowGone } from '#/core/navigation/TapShield';
import { look } from '#/core/ui/look';
import { ToastHost } from '#/core/ui/toast';

import { focusScannedCodes, ScannedCodes, StaysOpen } from './ScannedCodes';

export type PopupAnimation = 'fadeIn' | 'fadeOut' | 'zoomIn' | 'zoomOut';

type Props = {
  phase: 'hidden' | 'open' | 'closing';
  /** What a screen reader calls the window. */
  label?: string;
  onPressOutside?: () => void;
  /** The back button, or Escape in a browser. */
  onBack?: () => void;
  fadeIn?: number;
  fadeOut?: number;
  animationIn?: PopupAnimation;
  animationOut?: PopupAnimation;
  /** Takes what is scanned while nobody types in the window: it goes to the screen at once, unless told. */
  codes?: ReactNode;
  /** Only tells that something runs: nobody waited for it. */
  waits?: boolean;
  children: ReactNode;
};

/** A window over the screen: a dimmed backdrop, and the content laid out from its middle. */
export const Popup = ({ phase, ...window }: Props) => (phase === 'hidden' ? null : <Shown open={phase === 'open'} {...window} />);

const Shown = ({
  open,
  label,
  onPressOutside,
  onBack,
  fadeIn = 100,
  fadeOut = 100,
  animationIn = 'fadeIn',
  animationOut = 'fadeOut',
  codes = <ScannedCodes />,
  waits = false,
  children,
}: Omit<Props, 'phase'> & { open: boolean }) => {
  const edges = use(PhoneEdges);
  const beside = { borderLeftWidth: edges?.left, borderRightWidth: edges?.right };
  const shown = useRef(new Animated.Value(0)).current;
  useEffect(() => {
    const fade = Animated.timing(shown, { toValue: open ? 1 : 0, duration: open ? fadeIn : fadeOut, useNativeDriver: nativeDriver });
    fade.start();
    return () => fade.stop();
  }, [open, fadeIn, fadeOut, shown]);
  // the second tap of a double one was meant for the button that opened the window: it would answer the question unread
  const [touchable, setTouchable] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setTouchable(true), 250);
    return () => clearTimeout(timer);
  }, []);
  useEffect(() => {
    if (!waits) sightChanged();
  }, [waits]);
  const [opened] = useState(() => performance.now());
  const [lists] = useState(() => new Set<Hear>());
  // at once: the next tap, which it no longer covers, isn't what closed it
  useLayoutEffect(() => () => windowGone(opened), [opened]);
  // a phone that was busy gives the screen what was pressed before the window stood
  useBackHandler(() => true);
  // a browser gives the focus to a button of the window below: a scanner's Enter would close that one unread
  useEffect(() => () => void setTimeout(focusScannedCodes), []);
  const zooms = (open ? animationIn : animationOut).startsWith('zoom');
  const zoom = zooms && { transform: [{ scale: shown.interpolate({ inputRange: [0, 1], outputRange: [0.8, 1] }) }] };
  return (
    <Modal
      visible
      transparent
      animationType="none"
      statusBarTranslucent
      navigationBarTranslucent
      aria-label={label}
      onRequestClose={() => {
        if (open && touchable) onBack?.();
      }}
    >
      <View style={styles.window} onStartShouldSetResponderCapture={noteTap}>
        <Animated.View style={[StyleSheet.absoluteFill, styles.backdrop, { opacity: shown }]}>
          <Pressable
            testID="backdrop"
            aria-hidden
            focusable={false}
            style={[StyleSheet.absoluteFill, styles.outside]}
            onPress={() => {
              if (open && touchable) onPressOutside?.();
            }}
          />
        </Animated.View>
        {/* before the content: a field there that wants the focus gets it */}
        <StaysOpen value={open}>{codes}</StaysOpen>
        <SafeAreaInsetsContext value={edges}>
          <KeyboardAvoidingView behavior="padding" style={[styles.frame, beside]}>
            <Animated.View style={[styles.frame, !open && styles.closing, { opacity: shown }, zoom]}>
              <SearchedLists value={lists}>{children}</SearchedLists>
            </Animated.View>
          </KeyboardAvoidingView>
          <ToastHost />
        </SafeAreaInsetsContext>
        {/* a phone leaves out a view without content, unless it is told not to: taps would go through */}
        {touchable ? <TapShield opening /> : <View collapsable={false} style={StyleSheet.absoluteFill} />}
      </View>
    </Modal>
  );
};

const styles = StyleSheet.create({
  window: { flex: 1 },
  backdrop: { backgroundColor: look.dim },
  // a browser gives it the focus, and would draw a frame around the page
  outside: { outlineStyle: 'solid', outlineWidth: 0 },
  frame: { flex: 1, justifyContent: 'center', borderColor: 'transparent', pointerEvents: 'box-none' },
  closing: { pointerEvents: 'none' },
});
