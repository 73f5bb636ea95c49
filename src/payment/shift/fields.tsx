import { useRef } from 'react';
import { StyleSheet, Text, TextInput, View } from 'react-native';

import { formatIfHasDecimal } from '#/core/format/money';
import { typedNumber } from '#/core/format/typedNumber';
import { type Typed, typeOn } from '#/core/ui/dialog/scanning';
import { Field, type FieldProps } from '#/core/ui/form/Field';
import { font, look } from '#/core/ui/look';

/** An amount of cash to be typed; `value` is what the field shows. */
export const MoneyField = ({ onChangeText, ...field }: FieldProps & { onChangeText: (text: string) => void }) => {
  const typed = useRef<Typed>(undefined);
  const type = (text: string) => {
    typed.current = typeOn(typed.current, text.replace(/[^\d,]/g, ''));
    onChangeText(typedNumber.grouped.type(text));
  };
  const finish = () => {
    const { text = '', byHand = '' } = typed.current ?? {};
    // no drawer holds that much: a code was scanned. What was counted before stays, but no half code of a phone that halted in it
    if (text.length >= 12) type(text.length - byHand.length < 12 ? '' : byHand);
  };
  return <Field amount placeholder="0" keyboardType="numeric" {...field} onChangeText={type} onSubmitEditing={finish} />;
};

type RowProps = { label: string; value: number; bold?: boolean; format?: (value: number) => string };

/** An amount that only tells. */
export const MoneyRow = ({ label, value, bold, format = formatIfHasDecimal }: RowProps) => (
  <View style={styles.row}>
    <Text style={[styles.label, bold && styles.bold]}>{label}</Text>
    <TextInput aria-label={label} readOnly value={format(value)} style={[styles.value, bold && styles.bold]} />
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, borderBottomWidth: 1, borderBottomColor: look.line },
  label: { ...font.body, flex: 3 },
  value: { ...font.body, flex: 2, minWidth: 0, minHeight: 40, paddingVertical: 4, paddingHorizontal: 0, textAlign: 'right' },
  bold: { fontWeight: 'bold' },
});
