import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { toCurrency } from '#/core/format/money';
import { ReportBody, useReportWidth } from '#/core/report/ReportPage';
import { font, look } from '#/core/ui/look';

/** Where accounts and their sums stand. */
export const Statement = ({ children }: { children: ReactNode }) => (
  <ReportBody>
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.statement}>
      {children}
    </ScrollView>
  </ReportBody>
);

type LineProps = {
  name: string;
  /** Nothing for a heading. */
  amount?: unknown;
  heading?: boolean;
  bold?: boolean;
  inset?: boolean;
};

/** An account with its amount, which goes below the name where both don't fit. */
export const Line = ({ name, amount, heading, bold, inset }: LineProps) => {
  const size = useReportWidth().width >= 700 ? font.body : font.label;
  const text = [size, styles.text, (bold || heading) && styles.bold];
  return (
    <View style={[styles.line, inset && styles.inset]}>
      <Text style={text}>{name}</Text>
      {!heading && <Text style={[text, styles.amount]}>{toCurrency(amount, 2)}</Text>}
    </View>
  );
};

/** Two columns with a rule between them. */
export const Halves = ({ children: [left, right] }: { children: [ReactNode, ReactNode] }) => (
  <View style={styles.halves}>
    <View style={styles.half}>{left}</View>
    <View style={[styles.half, styles.right]}>{right}</View>
  </View>
);

const styles = StyleSheet.create({
  statement: { padding: look.margin, paddingBottom: 32 },
  line: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8, paddingVertical: 5 },
  inset: { paddingLeft: 8 },
  text: { color: look.ink },
  bold: { fontWeight: 'bold' },
  amount: { marginLeft: 'auto', textAlign: 'right' },
  halves: { flexDirection: 'row' },
  half: { flex: 1, paddingRight: 8 },
  right: { paddingLeft: 8, paddingRight: 0, borderLeftWidth: 1, borderLeftColor: look.line },
});
