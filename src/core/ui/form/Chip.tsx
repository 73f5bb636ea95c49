import { ActivityIndicator, Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';

import { font, look } from '#/core/ui/look';

type ChipProps = {
  text: string;
  chosen: boolean;
  /** What it stands for, where its text alone doesn't say it. */
  label?: string;
  /** The chosen one is framed, not filled. */
  light?: boolean;
  /** Others may be chosen beside it. */
  several?: boolean;
  disabled?: boolean;
  /** What it chooses is on its way. */
  busy?: boolean;
  style?: StyleProp<ViewStyle>;
  onPress?: () => void;
};

/** One of a few choices that are all in sight. It stands in a `radiogroup`: see `Chips`. */
export const Chip = ({
  text,
  chosen,
  label,
  light = false,
  several = false,
  disabled = false,
  busy = false,
  style,
  onPress,
}: ChipProps) => (
  <Pressable
    role={several ? 'checkbox' : 'radio'}
    aria-label={label}
    aria-busy={busy}
    aria-checked={chosen}
    disabled={disabled}
    android_ripple={{ color: look.line }}
    style={[styles.chip, chosen && styles.chosen, chosen && light && styles.light, disabled && styles.disabled, style]}
    onPress={onPress}
  >
    {busy && <ActivityIndicator size={16} color={look.brand} />}
    <Text style={[font.body, chosen && styles.chosenText, chosen && light && { color: look.deep }, disabled && { color: look.faint }]}>
      {text}
    </Text>
  </Pressable>
);

type Choice<V> = { value: V; text: string; disabled?: boolean };
type ChipsProps<V> = {
  /** What is chosen, for those who don't see the chips. */
  label: string;
  options: readonly Choice<V>[];
  value: V | undefined;
  onChange: (value: V) => void;
  /** They share one row. */
  row?: boolean;
  light?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** A choice of a few. More than about six are a `Select`. */
export const Chips = <V extends string | number>({ label, options, value, onChange, row = false, light, style }: ChipsProps<V>) => (
  <View role="radiogroup" aria-label={label} style={[styles.chips, style]}>
    {options.map((option) => (
      <Chip
        key={option.value}
        text={option.text}
        chosen={option.value === value}
        light={light}
        disabled={option.disabled}
        style={row && styles.share}
        onPress={() => onChange(option.value)}
      />
    ))}
  </View>
);

type SeveralProps<V> = {
  label: string;
  options: readonly { value: V; text: string }[];
  isChosen: (value: V) => boolean;
  /** It is chosen, or no longer. */
  onToggle: (value: V) => void;
};

/** As many of a few as one likes. */
export const SeveralChips = <V,>({ label, options, isChosen, onToggle }: SeveralProps<V>) => (
  <View role="group" aria-label={label} style={styles.chips}>
    {options.map(({ value, text }) => (
      <Chip key={text} several light text={text} chosen={isChosen(value)} onPress={() => onToggle(value)} />
    ))}
  </View>
);

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  share: { flexGrow: 1, paddingHorizontal: 8 },
  chip: {
    minWidth: look.touch,
    minHeight: look.touch,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 16,
    borderWidth: 1.5,
    borderColor: look.edge,
    borderRadius: look.round,
    backgroundColor: look.white,
    overflow: 'hidden',
  },
  chosen: { borderColor: look.brand, backgroundColor: look.brand },
  light: { backgroundColor: look.tint },
  chosenText: { fontWeight: 'bold', color: look.white },
  disabled: { borderColor: look.soft, backgroundColor: look.soft },
});
