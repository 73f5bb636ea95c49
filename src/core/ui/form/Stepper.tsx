import { Pressable, StyleSheet, type TextInputProps, View } from 'react-native';

import { tapCounts } from '#/core/navigation/TapShield';
import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';

import { AmountInput } from './AmountInput';

type Props = Omit<TextInputProps, 'style'> & {
  /** Of what there is more or less, for those who don't see the row. */
  name: string;
  value: string;
  /** No steps: the number can only be typed, if at all. */
  stepsOff?: boolean;
  /** There is no step below it. */
  least?: number;
  onStep: (by: 1 | -1) => void;
  onLongPress?: () => void;
};

/** A quantity of which a digit is cut off reads as another one. */
const sizeOf = (value: string) => Math.max(8, Math.min(font.strong.fontSize, 66 / value.length));

/** One less, the number itself, one more. */
export const Stepper = ({ name, stepsOff = false, least = -Infinity, onStep, onLongPress, ...input }: Props) => (
  <View style={styles.steps}>
    <Step
      icon="minus"
      label={`Kurangi ${name}`}
      disabled={stepsOff || Number(input.value) <= least}
      onPress={() => onStep(-1)}
      onLongPress={onLongPress}
    />
    <AmountInput
      aria-label={`Jumlah ${name}`}
      inputMode="decimal"
      selectTextOnFocus
      allowFontScaling={false}
      {...input}
      style={[styles.box, { fontSize: sizeOf(input.value) }, (input.readOnly || input.editable === false) && styles.fixed]}
    />
    <Step icon="plus" label={`Tambah ${name}`} disabled={stepsOff} onPress={() => onStep(1)} onLongPress={onLongPress} />
  </View>
);

type StepProps = { icon: string; label: string; disabled: boolean; onPress: () => void; onLongPress?: () => void };

const Step = ({ icon, label, disabled, onPress, onLongPress }: StepProps) => (
  <Pressable
    role="button"
    aria-label={label}
    disabled={disabled}
    android_ripple={{ color: look.ripple }}
    style={[styles.step, disabled && styles.off]}
    onPress={() => {
      tapCounts();
      onPress();
    }}
    onLongPress={onLongPress}
  >
    <Icon name={icon} color={disabled ? look.faint : look.white} />
  </Pressable>
);

const styles = StyleSheet.create({
  steps: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  step: {
    width: look.touch,
    height: look.touch,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: look.radius,
    overflow: 'hidden',
    backgroundColor: look.brand,
  },
  off: { backgroundColor: look.soft },
  box: {
    ...font.strong,
    width: look.touch,
    height: look.touch,
    paddingHorizontal: 2,
    paddingVertical: 0,
    borderWidth: 1.5,
    borderColor: look.edge,
    borderRadius: look.radius,
    backgroundColor: look.white,
    textAlign: 'center',
  },
  // in a browser it would take the focus, and the next code with it
  fixed: { pointerEvents: 'none' },
});
