import { Pressable, StyleSheet, View } from 'react-native';

import { Icon } from '#/core/ui/Icon';
import { s } from '#/sale/styles';
import { QuantityBox } from './QuantityBox';

type Props = {
  /** The item's name, for those who don't see the row. */
  name: string | null;
  value: string;
  stepsOff?: boolean;
  typingOff?: boolean;
  onStep: (by: 1 | -1) => void;
  onDone: (text: string) => void;
};

/** One less, the quantity itself, one more. */
export const QuantitySteps = ({ name, value, stepsOff = false, typingOff = false, onStep, onDone }: Props) => (
  <View style={styles.steps}>
    <Step icon="minus" label={`Kurangi ${name}`} disabled={stepsOff} onPress={() => onStep(-1)} />
    <QuantityBox value={value} label={`Jumlah ${name}`} disabled={typingOff} onDone={onDone} />
    <Step icon="plus" label={`Tambah ${name}`} disabled={stepsOff} onPress={() => onStep(1)} />
  </View>
);

const Step = ({ icon, label, disabled, onPress }: { icon: string; label: string; disabled: boolean; onPress: () => void }) => (
  <Pressable role="button" aria-label={label} disabled={disabled} hitSlop={4} style={[s.btnIcon, disabled && styles.faded]} onPress={onPress}>
    <Icon name={icon} size={15} style={s.tPlusMinus} color={s.tPlusMinus.color} />
  </Pressable>
);

const styles = StyleSheet.create({
  steps: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  faded: { opacity: 0.35 },
});
