import { Pressable, StyleSheet, Text, View } from 'react-native';

import { themeobject } from '#/core/stage/theme';

export const PageFailed = ({ onRetry }: { onRetry: () => void }) => (
  <View role="alert" style={styles.page}>
    <Text style={styles.text}>Gagal mengambil data! Silakan cek koneksi internet Anda.</Text>
    <Pressable role="button" style={styles.button} onPress={onRetry}>
      <Text style={styles.buttonText}>Coba lagi</Text>
    </Pressable>
  </View>
);

const styles = StyleSheet.create({
  page: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', gap: 20, padding: 32, backgroundColor: 'white' },
  text: { fontSize: 16, lineHeight: 23, textAlign: 'center', color: '#1F2933' },
  button: { minHeight: 48, paddingHorizontal: 28, justifyContent: 'center', borderRadius: 8, backgroundColor: themeobject.statusbar },
  buttonText: { fontSize: 16, fontWeight: 'bold', color: 'white' },
});
