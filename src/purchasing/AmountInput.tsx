import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';

import { toCurrency } from '#/core/format/money';
import { typedNumber } from '#/core/format/typedNumber';
import { Field, type FieldProps } from '#/core/ui/form/Field';
import { setTyping } from '#/core/ui/form/typing';

type Props = Omit<FieldProps, 'value' | 'title'> & {
  label: string;
  value: unknown;
  /** Also takes a minus. */
  minus?: boolean;
  onEnter?: (amount: number) => void;
};

/** An amount that counts once its field is left, or the keyboard goes away. */
export const AmountInput = ({ label, value, minus = false, onEnter, ...field }: Props) => {
  const [text, setText] = useState<string>();
  const shown = text ?? toCurrency(value, 2);
  const latest = useRef({ shown, onEnter });
  useEffect(() => {
    latest.current = { shown, onEnter };
  });
  const open = useRef(false);

  const [finish] = useState(() => () => {
    if (!open.current) return true;
    open.current = false;
    const { shown: typed, onEnter: enter } = latest.current;
    enter?.((minus && typed.startsWith('-') ? -1 : 1) * typedNumber.comma.read(typed.replace('-', '')));
    setText(undefined);
    setTyping(undefined);
    return true;
  });
  const begin = () => {
    open.current = true;
    setTyping(finish);
  };
  const type = (next: string) => {
    begin();
    latest.current.shown = (minus && next.startsWith('-') ? '-' : '') + typedNumber.comma.type(next);
    setText(latest.current.shown);
  };
  useEffect(() => {
    const listener = Keyboard.addListener('keyboardDidHide', finish);
    return () => {
      listener.remove();
      // a field that is folded away or scrolled off isn't left first
      finish();
    };
  }, [finish]);

  return <Field amount inputMode="decimal" selectTextOnFocus {...field} title={label} value={shown} onChangeText={type} onBlur={finish} />;
};

/** Two fields that share a line. */
export const Pair = ({ children }: { children: [ReactNode, ReactNode] }) => (
  <View style={styles.pair}>
    {children.map((field, at) => (
      <View key={at} style={styles.half}>
        {field}
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({ pair: { flexDirection: 'row', gap: 12 }, half: { flexGrow: 1, flexBasis: 0 } });
