import { StyleSheet, Text, View } from 'react-native';

import { Stepper } from '#/core/ui/form/Stepper';
import { font } from '#/core/ui/look';

/** For how many hours a trainer comes: two at least. */
export const HourStepper = ({ count, onChange }: { count: number; onChange: (count: number) => void }) => (
  <View style={styles.row}>
    <Stepper name="Jam" value={String(count)} readOnly least={2} onStep={(by) => onChange(Math.max(2, count + by))} />
    <Text style={font.body}>Jam</Text>
  </View>
);

const styles = StyleSheet.create({ row: { flexDirection: 'row', alignItems: 'center', gap: 12 } });
