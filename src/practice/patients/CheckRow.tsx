import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';

import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';

type Props = { checked: boolean; disabled?: boolean; onChange: (checked: boolean) => void; children: ReactNode };

/** A statement to agree with; the whole row takes the tap. */
export const CheckRow = ({ checked, disabled = false, onChange, children }: Props) => (
  <Pressable
    role="checkbox"
    aria-checked={checked}
    disabled={disabled}
    android_ripple={{ color: look.line }}
    style={styles.row}
    onPress={() => onChange(!checked)}
  >
    <Icon
      type="MaterialCommunityIcons"
      name={checked ? 'checkbox-marked' : 'checkbox-blank-outline'}
      size={26}
      color={disabled ? look.faint : look.brand}
    />
    <Text style={styles.text}>{children}</Text>
  </Pressable>
);

const styles = StyleSheet.create({
  row: { minHeight: look.touch, flexDirection: 'row', alignItems: 'flex-start', gap: 10, paddingVertical: 8 },
  text: { ...font.body, flex: 1 },
});
