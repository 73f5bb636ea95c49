import { Pressable, StyleSheet, Text } from 'react-native';

import { Icon } from '#/core/ui/Icon';
import { s } from '#/sale/styles';

/** Beside a search field: starts a mixture or a prescription. */
export const GroupButton = ({ icon, text, onPress }: { icon: string; text: string; onPress: () => void }) => (
  <Pressable role="button" style={styles.button} onPress={onPress}>
    <Icon name={icon} size={22} />
    <Text style={s.tRacikanResep}>{text}</Text>
  </Pressable>
);

const styles = StyleSheet.create({ button: { width: 56, minHeight: 48, alignItems: 'center', justifyContent: 'center', gap: 2 } });
