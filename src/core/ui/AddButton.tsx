import { Pressable, StyleSheet } from 'react-native';

import { Icon } from '#/core/ui/Icon';
import { look, shadow } from '#/core/ui/look';

const size = 50;

/** A row below it keeps its controls this far from the right edge, and a list ends with as much room. */
export const addButtonRoom = size + 16;

/** Floats over a list and adds to it. */
export const AddButton = ({ label, onPress }: { label: string; onPress: () => void }) => (
  <Pressable role="button" aria-label={label} android_ripple={{ color: look.line }} style={styles.button} onPress={onPress}>
    <Icon name="plus" size={20} color={look.white} />
  </Pressable>
);

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    right: 12,
    bottom: 20,
    width: size,
    height: size,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: look.round,
    backgroundColor: look.brand,
    overflow: 'hidden',
    ...shadow,
  },
});
