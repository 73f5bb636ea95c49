import { StyleSheet, Text, View } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { look } from '#/core/ui/look';

/** Two lines in place of what there is not, or could not be had. */
export const NoDataView = ({ capt1, capt2, center = false }: { capt1?: string; capt2?: string; center?: boolean }) => {
  const aligned = center && styles.center;
  return (
    <View style={styles.place}>
      <Text style={[styles.heading, aligned]}>{capt1 || 'Tidak Ada Data!'}</Text>
      <Text style={[styles.text, aligned]}>{capt2 || 'Tidak ada data yang ditampilkan.'}</Text>
    </View>
  );
};

const styles = StyleSheet.create({
  place: { alignSelf: 'center', margin: 'auto', padding: 16 },
  heading: { fontSize: 22, fontWeight: 'bold', color: themeobject.main },
  text: { marginTop: 4, fontFamily: look.light, fontSize: 15, color: look.muted },
  center: { textAlign: 'center' },
});
