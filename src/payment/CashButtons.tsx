import { StyleSheet, View } from 'react-native';

import { plainCurrency } from '#/core/format/money';
import { Button } from '#/core/ui/Button';

const QuickTunaiButton = ({ value, onPress }: { value: number; onPress: () => void }) => (
  <Button kind="brand" text={plainCurrency(value)} style={styles.note} onPress={onPress} />
);

/** Notes that customers often pay with. */
export const CashButtons = ({ onPress }: { onPress: (pjtunai: string) => void }) => (
  <View style={styles.notes}>
    {[10000, 20000, 50000, 100000].map((value) => (
      <QuickTunaiButton key={value} value={value} onPress={() => onPress(String(value))} />
    ))}
  </View>
);

const styles = StyleSheet.create({
  notes: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  // two stand side by side
  note: { flexGrow: 1, flexBasis: '40%' },
});
