import { StyleSheet, View } from 'react-native';

import { QuickTunaiButton } from '#/sale/QuickTunaiButton';

/** Notes that customers often pay with. */
export const CashButtons = ({ onPress }: { onPress: (pjtunai: string) => void }) => (
  <>
    {[
      [10000, 20000],
      [50000, 100000],
    ].map((pair) => (
      <View key={pair[0]} style={styles.row}>
        {pair.map((value) => (
          <QuickTunaiButton key={value} value={value} onPress={() => onPress(String(value))} />
        ))}
      </View>
    ))}
  </>
);

const styles = StyleSheet.create({ row: { flexDirection: 'row', gap: 10 } });
