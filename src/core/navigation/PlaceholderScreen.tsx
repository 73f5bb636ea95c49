import { Pressable, StyleSheet, Text, View } from 'react-native';

import type { ScreenProps } from '#/core/navigation/types';
import { themeobject } from '#/core/stage/theme';

/** Stands for a screen that isn't built yet. */
export const PlaceholderScreen = ({ navigation, route }: ScreenProps) => (
  <View style={styles.page}>
    <Text style={styles.name}>{route.name}</Text>
    {navigation.canGoBack() && (
      <Pressable role="button" style={styles.back} onPress={() => navigation.goBack()}>
        <Text style={styles.backText}>Kembali</Text>
      </Pressable>
    )}
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 24, backgroundColor: 'white' },
  name: { fontSize: 18 },
  back: { backgroundColor: themeobject.main, borderRadius: 8, paddingHorizontal: 24, paddingVertical: 12 },
  backText: { color: 'white', fontWeight: 'bold' },
});
