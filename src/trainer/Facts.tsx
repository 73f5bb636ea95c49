import { StyleSheet, Text, View } from 'react-native';

import { font } from '#/core/ui/look';

/** What is known of an order, one line each. */
export const Facts = ({ rows }: { rows: Record<string, string | undefined> }) =>
  Object.entries(rows).map(
    ([name, value]) =>
      value !== undefined && (
        <View key={name} style={styles.row}>
          <Text style={[font.small, styles.name]}>{name}</Text>
          <Text style={[font.body, styles.value]}>{value}</Text>
        </View>
      ),
  );

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: 12, paddingVertical: 4 },
  // beside a long value a phone would break it in the middle of a word
  name: { flexShrink: 0, maxWidth: '45%' },
  value: { flexShrink: 1, textAlign: 'right' },
});
