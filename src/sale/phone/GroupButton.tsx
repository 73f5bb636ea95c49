import { Pressable, StyleSheet } from 'react-native';

import { Icon } from '#/core/ui/Icon';
import { PoppinsText } from '#/core/ui/PoppinsText';
import { s } from '#/sale/look';

/** Beside a search field: starts a mixture or a prescription. */
export const GroupButton = ({ icon, text, onPress }: { icon: string; text: string; onPress: () => void }) => (
  <Pressable role="button" style={styles.button} onPress={onPress}>
    <Icon name={icon} size={24} />
    <PoppinsText type="extrabold" maxFontSizeMultiplier={1.3} style={s.tRacikanResep}>
      {text}
    </PoppinsText>
  </Pressable>
);

const styles = StyleSheet.create({ button: { width: 56, minHeight: 48, alignItems: 'center', justifyContent: 'center', gap: 2 } });
