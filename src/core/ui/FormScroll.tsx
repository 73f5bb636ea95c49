import { useRef, useState } from 'react';
import { KeyboardAvoidingView, ScrollView, type ScrollViewProps, StyleSheet, View } from 'react-native';

/** A form that scrolls: the keyboard makes it shorter, so that the field being typed in stays in sight. */
export const FormScroll = ({ children, ...props }: ScrollViewProps) => {
  const place = useRef<View>(null);
  const [top, setTop] = useState(0);
  return (
    <View ref={place} style={styles.place} onLayout={() => place.current?.measureInWindow((_, y) => setTop(y))}>
      <KeyboardAvoidingView behavior="padding" keyboardVerticalOffset={top} style={styles.place}>
        <ScrollView keyboardShouldPersistTaps="handled" {...props}>
          {children}
        </ScrollView>
      </KeyboardAvoidingView>
    </View>
  );
};

const styles = StyleSheet.create({ place: { flex: 1 } });
