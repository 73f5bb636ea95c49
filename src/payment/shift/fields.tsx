import { StyleSheet, Text, TextInput, type TextInputProps, View } from 'react-native';

import { formatIfHasDecimal } from '#/core/format/money';
import { typedNumber } from '#/core/format/typedNumber';
import { look } from '#/core/ui/look';
import { styles as form } from '#/core/ui/styles';

type FieldProps = Omit<TextInputProps, 'aria-label'> & { label: string };

export const Field = ({ label, style, ...input }: FieldProps) => (
  <View>
    <Text style={form.inputLabel}>{label}</Text>
    <TextInput
      aria-label={label}
      placeholderTextColor={look.faint}
      {...input}
      style={[form.inputtextModalf0, input.readOnly && styles.readOnly, style]}
    />
  </View>
);

/** An amount of cash to be typed; `value` is what the field shows. */
export const MoneyField = ({ onChangeText, ...field }: FieldProps & { onChangeText: (text: string) => void }) => (
  <Field
    {...field}
    placeholder="0"
    keyboardType="numeric"
    style={styles.typed}
    onChangeText={(text) => onChangeText(typedNumber.grouped.type(text))}
  />
);

type RowProps = { label: string; value: number; bold?: boolean; format?: (value: number) => string };

/** An amount that only tells. */
export const MoneyRow = ({ label, value, bold, format = formatIfHasDecimal }: RowProps) => (
  <View style={styles.row}>
    <Text style={[styles.label, bold && styles.bold]}>{label}</Text>
    <TextInput aria-label={label} readOnly value={format(value)} style={[styles.value, bold && styles.bold]} />
  </View>
);

const styles = StyleSheet.create({
  readOnly: { borderColor: 'transparent', backgroundColor: look.soft },
  typed: { minHeight: 52, textAlign: 'right', fontSize: 22, fontWeight: 'bold' },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: look.line },
  label: { flex: 3, fontSize: 15, color: look.ink },
  value: {
    flex: 2,
    minWidth: 0,
    minHeight: 40,
    paddingVertical: 4,
    paddingHorizontal: 0,
    textAlign: 'right',
    fontSize: 16,
    color: look.ink,
  },
  bold: { fontWeight: 'bold' },
});
