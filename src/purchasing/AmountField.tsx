import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';

import { toCurrency } from '#/core/format/money';
import { typedNumber } from '#/core/format/typedNumber';
import { Field, type FieldProps } from '#/core/ui/Field';
import { setTyping } from '#/core/ui/typing';

type Props = Omit<FieldProps, 'value' | 'title'> & {
  label: string;
  value: unknown;
  /** Also takes a minus. */
  minus?: boolean;
  onEnter?: (amount: number) => void;
};

/** An amount that counts once its field is left, or the keyboard goes away. */
export const AmountField = ({ label, value, minus = false, onEnter, ...field }: Props) => {
  const [text, setText] = useState<string>();
  const typed = useRef<string>(undefined);
  const enter = useRef(onEnter);
  useEffect(() => {
    enter.current = onEnter;
  });

  const finish = () => {
    const sign = minus && typed.current?.startsWith('-') ? -1 : 1;
    if (typed.current !== undefined) enter.current?.(sign * typedNumber.comma.read(typed.current.replace('-', '')));
    typed.current = undefined;
    setText(undefined);
    setTyping(undefined);
    return true;
  };
  const type = (next: string) => {
    typed.current = (minus && next.startsWith('-') ? '-' : '') + typedNumber.comma.type(next);
    setText(typed.current);
    setTyping(finish);
  };
  const keyboardGone = useRef(finish);
  useEffect(() => {
    const listener = Keyboard.addListener('keyboardDidHide', () => typed.current !== undefined && keyboardGone.current());
    return () => {
      listener.remove();
      if (typed.current !== undefined) setTyping(undefined);
    };
  }, []);

  return (
    <Field
      amount
      inputMode="decimal"
      selectTextOnFocus
      {...field}
      title={label}
      value={text ?? toCurrency(value, 2)}
      onFocus={() => type(toCurrency(value, 2))}
      onChangeText={type}
      onBlur={finish}
    />
  );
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
