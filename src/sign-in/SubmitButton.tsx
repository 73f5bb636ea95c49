import { ActivityIndicator, Pressable, StyleSheet } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { PoppinsText } from '#/core/ui/PoppinsText';

/** Sends a sign-in form. While that runs it spins and takes no presses. */
export const SubmitButton = ({ text, busy, onPress }: { text: string; busy: boolean; onPress: () => void }) => (
  <Pressable
    role="button"
    aria-label={text}
    aria-busy={busy}
    disabled={busy}
    android_ripple={{ color: 'rgba(255, 255, 255, 0.4)' }}
    style={styles.button}
    onPress={onPress}
  >
    {busy ? (
      <ActivityIndicator color="white" />
    ) : (
      <PoppinsText type="bold" style={styles.text}>
        {text}
      </PoppinsText>
    )}
  </Pressable>
);

const styles = StyleSheet.create({
  button: {
    minHeight: 50,
    marginTop: 8,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    overflow: 'hidden',
    backgroundColor: themeobject.main,
  },
  text: { fontSize: 16, color: 'white' },
});
