import { StyleSheet, View } from 'react-native';

import type { ScreenProps } from '#/core/navigation/types';
import { Button } from '#/core/ui/Button';
import { Empty } from '#/core/ui/Empty';
import { look } from '#/core/ui/look';

/** Stands for a screen that isn't built yet. */
export const PlaceholderScreen = ({ navigation, route }: ScreenProps) => (
  <View style={styles.page}>
    <Empty icon="tools" title={route.name}>
      {navigation.canGoBack() && <Button text="Kembali" style={styles.back} onPress={() => navigation.goBack()} />}
    </Empty>
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: look.white },
  back: { marginTop: 12 },
});
