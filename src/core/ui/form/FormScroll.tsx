import { createContext, type Ref, useCallback, useImperativeHandle, useRef } from 'react';
import { type NativeMethods, ScrollView, type ScrollViewProps, StyleSheet, View } from 'react-native';

import { KeyboardSpace } from './KeyboardSpace';

type Part = Pick<NativeMethods, 'measureInWindow'>;
/** Scrolls the form so that a part of it stands at the top, with room below for what is said of it. */
export const ShowPart = createContext<(part: Part) => void>(() => {});

/**
 * A form that scrolls: the keyboard makes it shorter, so that the field being typed in stays in sight. One that is refused comes
 * into sight with the reason.
 */
export const FormScroll = ({ ref, children, ...props }: ScrollViewProps & { ref?: Ref<ScrollView> }) => {
  const scroll = useRef<ScrollView>(null);
  useImperativeHandle(ref, () => scroll.current!, []);
  const start = useRef<View>(null);
  const showPart = useCallback((part: Part) => {
    start.current?.measureInWindow((_, top) => part.measureInWindow((_x, y) => scroll.current?.scrollTo({ y: y - top - 12 })));
  }, []);
  return (
    <KeyboardSpace>
      <ScrollView ref={scroll} keyboardShouldPersistTaps="handled" {...props}>
        <View ref={start} collapsable={false} style={styles.start} />
        <ShowPart value={showPart}>{children}</ShowPart>
      </ScrollView>
    </KeyboardSpace>
  );
};

const styles = StyleSheet.create({ start: { position: 'absolute', top: 0 } });
