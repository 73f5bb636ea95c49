import { StyleSheet, Text, View } from 'react-native';

import type { Navigation } from '#/core/navigation/types';
import { BlinkTile } from '#/core/ui/BlinkTile';
import { font, look } from '#/core/ui/look';

/** The way to what wholesalers offer at the moment. */
export const PromoPbfBanner = ({ navigation }: { navigation: Navigation }) => (
  <View style={styles.place}>
    <BlinkTile
      icon="percent"
      text="Ada Info Promo Obat Dari PBF!"
      onPress={() => navigation.navigate('PesanObatOnlinePbf', { is_notif: 1 })}
    >
      <View style={styles.open}>
        <Text style={styles.text}>LIHAT</Text>
      </View>
    </BlinkTile>
  </View>
);

const styles = StyleSheet.create({
  place: { paddingHorizontal: look.margin, paddingTop: 8 },
  // the tile behind it is red and white in turn
  open: { paddingHorizontal: 8, paddingVertical: 4, borderRadius: look.radius, backgroundColor: look.white },
  text: { ...font.small, fontWeight: 'bold', color: look.danger },
});
