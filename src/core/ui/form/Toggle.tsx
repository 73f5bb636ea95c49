import { Pressable, StyleSheet, Switch, type SwitchProps, Text, View } from 'react-native';

import { font, look } from '#/core/ui/look';

type Props = Pick<SwitchProps, 'value' | 'disabled' | 'onValueChange'> & {
  'aria-label': string;
  /** The colour of a switch that is on; it stands on a ground of the usual one. */
  trackOn?: string;
};

// a browser has a colour of its own for the knob of a switch that is on
const knob = { thumbColor: look.white, activeThumbColor: look.white };

export const Toggle = ({ disabled, trackOn = look.brand, ...props }: Props) => (
  // a phone's switch knows its name only by the older property
  <Switch
    accessibilityLabel={props['aria-label']}
    {...props}
    {...knob}
    disabled={disabled}
    trackColor={{ false: '#9AA8B5', true: trackOn }}
    style={disabled && { opacity: 0.4 }}
  />
);

type RowProps = { text: string; hint?: string; value: boolean; disabled?: boolean; onValueChange: (value: boolean) => void };

/** A switch with what it switches: the whole row takes the tap. */
export const ToggleRow = ({ text, hint, value, disabled = false, onValueChange }: RowProps) => (
  <Pressable
    role="switch"
    aria-label={text}
    aria-checked={value}
    disabled={disabled}
    android_ripple={{ color: look.line }}
    style={styles.row}
    onPress={() => onValueChange(!value)}
  >
    <View style={styles.texts}>
      <Text style={[font.body, disabled && { color: look.faint }]}>{text}</Text>
      {hint !== undefined && <Text style={font.small}>{hint}</Text>}
    </View>
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.switch}>
      <Toggle aria-label={text} value={value} disabled={disabled} />
    </View>
  </Pressable>
);

const styles = StyleSheet.create({
  row: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: look.margin, paddingVertical: 8 },
  texts: { flex: 1 },
  switch: { pointerEvents: 'none' },
});
