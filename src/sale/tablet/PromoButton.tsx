import { Pressable, StyleSheet, Text } from 'react-native';

import { font, look, shadow } from '#/core/ui/look';
import { InfoMark } from '#/sale/SaleBar';

export const PromoButton = ({ onPress }: { onPress: () => void }) => (
  <Pressable role="button" style={styles.button} onPress={onPress}>
    <InfoMark />
    <Text style={styles.text}>Info Promo Member</Text>
  </Pressable>
);

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    left: 12,
    bottom: 22,
    minHeight: look.touch,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingLeft: 8,
    paddingVertical: 4,
    paddingRight: 12,
    borderRadius: look.round,
    backgroundColor: look.brand,
    ...shadow,
  },
  // in two lines it covers no button of the results
  text: { ...font.title, width: 110, lineHeight: 22, color: look.white },
});
