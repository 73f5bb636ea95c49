import { Pressable, StyleSheet } from 'react-native';

import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';

type Props = { label: string; onPress?: () => void } & Pick<Parameters<typeof Icon>[0], 'type' | 'name' | 'color' | 'size'>;

/** An icon that is a button of its own, as large as a finger needs. `label` says what it does. */
export const IconTouch = ({ label, onPress, size = 20, ...icon }: Props) => (
  <Pressable role="button" aria-label={label} style={styles.touch} onPress={onPress}>
    <Icon size={size} {...icon} />
  </Pressable>
);

const styles = StyleSheet.create({
  touch: { width: look.touch, height: look.touch, alignItems: 'center', justifyContent: 'center' },
});
