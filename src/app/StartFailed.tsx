import { Pressable, StyleSheet, Text, View } from 'react-native';

import { font, look } from '#/core/ui/look';

/** When the app itself doesn't come. It is part of the first scripts: the pieces that other pages are made of may be what is missing. */
export const StartFailed = ({ text, onRetry }: { text: string; onRetry: () => void }) => (
  <View role="alert" style={styles.page}>
    <Text style={styles.text}>{text}</Text>
    <Pressable role="button" style={styles.button} onPress={onRetry}>
      <Text style={styles.buttonText}>Coba lagi</Text>
    </Pressable>
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 32, backgroundColor: look.white },
  text: { ...font.body, textAlign: 'center' },
  button: { minHeight: 48, paddingHorizontal: 24, justifyContent: 'center', borderRadius: look.radius, backgroundColor: look.deep },
  buttonText: { ...font.strong, color: look.white },
});
