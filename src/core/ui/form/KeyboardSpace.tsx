import { type ReactNode, useRef, useState } from 'react';
import { KeyboardAvoidingView, StyleSheet, View } from 'react-native';

/** What it holds ends above the keyboard, wherever on the screen it lies. */
export const KeyboardSpace = ({ children }: { children: ReactNode }) => {
  const place = useRef<View>(null);
  const [top, setTop] = useState(0);
  return (
    <View ref={place} style={styles.place} onLayout={() => place.current?.measureInWindow((_, y) => setTop(y))}>
      <KeyboardAvoidingView behavior="padding" keyboardVerticalOffset={top} style={styles.place}>
        {children}
      </KeyboardAvoidingView>
    </View>
  );
};

const styles = StyleSheet.create({ place: { flex: 1 } });
