import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { TextInput } from 'react-native';

import { s } from '#/sale/styles';

/** Shows the quantity; while the cashier types, the typed text. It counts when the box is left. */
export const QuantityBox = ({ value, label, disabled, onDone }: { value: string; label: string; disabled: boolean; onDone: (text: string) => void }) => {
  const [typed, setTyped] = useState<string>();
  const text = useRef<string>(undefined);
  const type = (next: string | undefined) => {
    text.current = next;
    setTyped(next);
  };
  const finish = () => {
    if (text.current === undefined) return;
    onDone(text.current);
    type(undefined);
  };
  // a screen that closes takes its box along without leaving it first
  const finishAtEnd = useEffectEvent(finish);
  useEffect(() => () => finishAtEnd(), []);
  return (
    <TextInput
      aria-label={label}
      style={s.inputItem}
      editable={!disabled}
      inputMode="decimal"
      maxLength={5}
      selectTextOnFocus
      value={typed ?? value.replace('.00', '')}
      onChangeText={type}
      onBlur={finish}
    />
  );
};
