import { type ReactNode, useEffect } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';

import { toCurrency } from '#/core/format/money';
import { typedNumber } from '#/core/format/typedNumber';
import { numberBefore } from '#/core/ui/dialog/scanning';
import { Field, type FieldProps } from '#/core/ui/form/Field';
import { finishTyping } from '#/core/ui/form/typing';
import { useTyped } from '#/core/ui/form/useTyped';
import { snackWarning } from '#/core/ui/toast';

type Props = Omit<FieldProps, 'value' | 'title'> & {
  label: string;
  value: unknown;
  /** Also takes a minus. */
  minus?: boolean;
  /** Emptied, it keeps what it held. */
  needed?: boolean;
  onEnter?: (amount: number) => void;
};

/** No price has twelve digits, and no quantity or percentage eight: a scanner has typed them. */
const longest = (label: string) => (/%|Jumlah/.test(label) ? 8 : 12);

/** An amount that counts once its field is left, or the keyboard goes away. */
export const AmountInput = ({ label, value, minus = false, needed = false, onEnter, ...field }: Props) => {
  const signOf = (text: string) => (minus && text.startsWith('-') ? '-' : '');
  const enter = (text: string) => {
    if (!needed || /\d/.test(text)) onEnter?.(Number(`${signOf(text)}1`) * typedNumber.comma.read(text.replace('-', '')));
  };
  const { typed, type, finish } = useTyped((typing) => {
    const isCode = new RegExp(`^\\d{${longest(label)},}$`).test(typing.text);
    const number = isCode ? numberBefore(typing) : typing.text;
    if (number || !isCode) enter(number);
    if (isCode) snackWarning(`${typing.text.slice(number.length)} adalah barcode, bukan angka`);
    return !isCode;
  });
  useEffect(() => {
    const listener = Keyboard.addListener('keyboardDidHide', finishTyping);
    return () => listener.remove();
  }, []);
  return (
    <Field
      amount
      inputMode="decimal"
      selectTextOnFocus
      {...field}
      title={label}
      value={typed ?? toCurrency(value, 2)}
      onChangeText={(text) => type(signOf(text) + typedNumber.comma.type(text))}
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
