import { Pressable, StyleSheet, Text, View } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { Icon } from '#/core/ui/Icon';

export const PromoButton = ({ onPress }: { onPress: () => void }) => (
  <Pressable role="button" style={styles.button} onPress={onPress}>
    <View style={styles.info}>
      <Icon name="info" size={12} color="white" />
    </View>
    <Text style={styles.text}>Info Promo Member</Text>
  </Pressable>
);

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    left: 12,
    bottom: 22,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingLeft: 10,
    paddingRight: 18,
    borderRadius: 22,
    backgroundColor: themeobject.main,
    boxShadow: '0 2px 6px rgba(0, 0, 0, 0.25)',
  },
  info: {
    width: 26,
    height: 26,
    borderRadius: 13,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: themeobject.dangercolor,
  },
  text: { fontSize: 15, fontWeight: 'bold', color: 'white' },
});
