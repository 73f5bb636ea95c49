import { Pressable, StyleSheet, Text, View } from 'react-native';

import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';

/** One of a few things to do, as a round picture over its name. */
export const Tile = ({ name, text, onPress }: { name: string; text: string; onPress: () => void }) => (
  <Pressable role="button" style={styles.tile} onPress={onPress}>
    <View style={styles.round}>
      <Icon name={name} size={22} color={look.white} />
    </View>
    <Text style={styles.caption}>{text}</Text>
  </Pressable>
);

const styles = StyleSheet.create({
  tile: { minWidth: 88, alignItems: 'center', gap: 6 },
  round: { width: 52, height: 52, borderRadius: look.round, alignItems: 'center', justifyContent: 'center', backgroundColor: look.brand },
  caption: { ...font.small, fontWeight: 'bold' },
});
