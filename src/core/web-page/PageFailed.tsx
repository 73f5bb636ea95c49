import { StyleSheet, View } from 'react-native';

import { Failed } from '#/core/ui/Empty';
import { look } from '#/core/ui/look';

export const PageFailed = ({ onRetry }: { onRetry: () => void }) => (
  <View role="alert" style={styles.page}>
    <Failed title="Gagal mengambil data! Silakan cek koneksi internet Anda." onAgain={onRetry} />
  </View>
);

const styles = StyleSheet.create({ page: { ...StyleSheet.absoluteFill, backgroundColor: look.white } });
