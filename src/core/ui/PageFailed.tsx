import { StyleSheet, View } from 'react-native';

import { Failed } from '#/core/ui/Empty';
import { look } from '#/core/ui/look';

const offline = 'Gagal mengambil data! Silakan cek koneksi internet Anda.';

/** Covers a page that could not be had. */
export const PageFailed = ({ title = offline, onRetry }: { title?: string; onRetry: () => void }) => (
  <View role="alert" style={styles.page}>
    <Failed title={title} onAgain={onRetry} />
  </View>
);

const styles = StyleSheet.create({ page: { ...StyleSheet.absoluteFill, backgroundColor: look.white } });
