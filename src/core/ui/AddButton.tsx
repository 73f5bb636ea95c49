import { Pressable, StyleSheet, View } from 'react-native';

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
  /** The filter is on: what it leaves out isn't missing. */
  on?: boolean;
  /** Yellow instead of blue. */
  yellow?: boolean;
  onPress: () => void;
};

/** Floats over a list and adds to it, or filters it. */
export const AddButton = ({ label, icon = 'plus', on = false, yellow = false, onPress }: Props) => (
  <Pressable
    role="button"
    aria-label={on ? `${label} aktif` : label}
    android_ripple={{ color: look.line }}
    style={[styles.button, yellow && styles.yellow]}
    onPress={onPress}
  >
    <Icon name={icon} size={20} color={yellow ? look.ink : look.white} />
    {on && <View style={styles.on} />}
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
  on: {
    position: 'absolute',
    top: 8,
    right: 8,
    width: 14,
    height: 14,
    borderWidth: 2,
    borderColor: look.white,
    borderRadius: look.round,
    backgroundColor: look.danger,
  },
  yellow: { backgroundColor: themeobject.materialwarn },
});
