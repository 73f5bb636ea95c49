import { StyleSheet, View } from 'react-native';

import { QuickTunaiButton } from '#/sale/QuickTunaiButton';

/** Notes that customers often pay with. */
export const CashButtons = ({ onPress }: { onPress: (pjtunai: string) => void }) => (
  <View style={styles.notes}>
    {[10000, 20000, 50000, 100000].map((value) => (
      <QuickTunaiButton key={value} value={value} onPress={() => onPress(String(value))} />
    ))}
  </View>
);

const styles = StyleSheet.create({ notes: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 } });
