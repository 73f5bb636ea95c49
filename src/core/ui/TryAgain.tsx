import { Pressable, StyleSheet, Text } from 'react-native';

import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';

/** What went wrong, and another try at a tap. */
export const TryAgain = ({ text, onPress }: { text: string; onPress: () => void }) => (
  <Pressable role="button" style={styles.again} onPress={onPress}>
    <Text style={styles.text}>{text}</Text>
    <Icon name="redo" />
  </Pressable>
);

const styles = StyleSheet.create({
  again: { alignItems: 'center', paddingBottom: 16 },
  text: { padding: 16, textAlign: 'center', color: look.muted },
});
