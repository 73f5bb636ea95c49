import { StyleSheet } from 'react-native';

import { plainCurrency } from '#/core/format/money';
import { Button } from '#/core/ui/Button';

/** Cash that customers often hand over. */
export const QuickTunaiButton = ({ value, onPress }: { value: number; onPress: () => void }) => (
  <Button kind="brand" text={plainCurrency(value)} style={styles.note} onPress={onPress} />
);

const styles = StyleSheet.create({
  // two stand side by side
  note: { flexGrow: 1, flexBasis: '40%' },
});
