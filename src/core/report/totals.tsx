import { StyleSheet, Text, View } from 'react-native';

import { toCurrency } from '#/core/format/money';
import { SummaryBar } from '#/core/report/SummaryBar';
import { look } from '#/core/ui/look';

/** Floats over the end of the rows. */
export const ReportTotal = ({ label, amount }: { label: string; amount: unknown }) => (
  <SummaryBar disableLeft text={label} right={`Rp ${toCurrency(amount, 2)}`} />
);

/** Stands under the rows. */
export const TotalRow = ({ label, value }: { label: string; value: string | number }) => (
  <View style={styles.row}>
    <Text style={[styles.text, styles.label]}>{label} :</Text>
    <Text style={styles.text}>{value}</Text>
  </View>
);

const styles = StyleSheet.create({
  row: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderColor: look.line,
  },
  text: { fontWeight: 'bold', color: look.ink },
  // the amount stays whole
  label: { flexShrink: 1 },
});
