import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Pressable, StyleSheet, TextInput, View } from 'react-native';

import { Icon } from '#/core/ui/Icon';
import { finishTyping, setTyping } from '#/core/ui/typing';
import { s } from '#/sale/styles';

type Props = {
  /** The item's name, for those who don't see the row. */
  name: string | null;
  value: string;
  stepsOff?: boolean;
  typingOff?: boolean;
  onStep: (by: 1 | -1) => void;
  /** Takes what was typed. Says no when it refuses it. */
  onDone: (text: string) => boolean;
};

/** One less, the quantity itself, one more. While the cashier types, the box shows the typed text. It counts when the box is left. */
export const QuantitySteps = ({ name, value, stepsOff = false, typingOff = false, onStep, onDone }: Props) => {
  const [typed, setTyped] = useState<string>();
  const text = useRef<string>(undefined);
  const type = (next: string | undefined) => {
    text.current = next;
    setTyped(next);
    setTyping(next === undefined ? undefined : finish);
  };
  const finish = (): boolean => {
    const done = text.current;
    if (done === undefined) return true;
    type(undefined);
    return onDone(done);
  };
  // a screen that closes takes its box along without leaving it first
  const finishAtEnd = useEffectEvent(finish);
  useEffect(() => () => void finishAtEnd(), []);
  const step = (by: 1 | -1) => () => {
    if (finishTyping()) onStep(by);
  };
  return (
    <View style={styles.steps}>
      <Step icon="minus" label={`Kurangi ${name}`} disabled={stepsOff} onPress={step(-1)} />
      <TextInput
        aria-label={`Jumlah ${name}`}
        style={s.inputItem}
        editable={!typingOff}
        inputMode="decimal"
        maxLength={5}
        selectTextOnFocus
        value={typed ?? value.replace('.00', '')}
        onChangeText={type}
        onBlur={() => void finish()}
      />
      <Step icon="plus" label={`Tambah ${name}`} disabled={stepsOff} onPress={step(1)} />
    </View>
  );
};

const Step = ({ icon, label, disabled, onPress }: { icon: string; label: string; disabled: boolean; onPress: () => void }) => (
  <Pressable
    role="button"
    aria-label={label}
    disabled={disabled}
    hitSlop={4}
    style={[s.btnIcon, disabled && styles.faded]}
    onPress={onPress}
  >
    <Icon name={icon} size={15} style={s.tPlusMinus} color={s.tPlusMinus.color} />
  </Pressable>
);

const styles = StyleSheet.create({
  steps: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  faded: { opacity: 0.35 },
});
