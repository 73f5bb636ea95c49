import { Pressable, StyleSheet } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { Icon } from '#/core/ui/Icon';
import { look, shadow } from '#/core/ui/look';

const size = 50;

/** A row below it keeps its controls this far from the right edge, and what scrolls ends with as much room; a `PagedList` does by itself. */
export const addButtonRoom = size + 16;

type Props = {
  label: string;
  /** What it does; adding unless told. */
  icon?: 'plus' | 'filter';
  /** Yellow instead of blue. */
  yellow?: boolean;
  onPress: () => void;
};

/** Floats over a list and adds to it, or filters it. */
export const AddButton = ({ label, icon = 'plus', yellow = false, onPress }: Props) => (
  <Pressable
    role="button"
    aria-label={label}
    android_ripple={{ color: look.line }}
    style={[styles.button, yellow && styles.yellow]}
    onPress={onPress}
  >
    <Icon name={icon} size={20} color={yellow ? look.ink : look.white} />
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
  yellow: { backgroundColor: themeobject.materialwarn },
});
