import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';

import { look } from '#/core/ui/look';
import { Popup } from '#/core/ui/Popup';
import type { Dialog } from '#/core/ui/useDialog';
import type { CartLine, ItemUnit } from '#/sale/types';
import { unitsOf } from '#/sale/unitsOf';

/** The units that a line's item is sold in; the line's own can't be chosen. */
export const UnitPicker = ({
  dialog,
  onPick,
}: {
  dialog: Dialog<CartLine | undefined>;
  onPick: (line: CartLine, unit: ItemUnit) => void;
}) => {
  const { phase, content: line, close } = dialog;
  const title = 'Pilih Satuan';
  return (
    <Popup phase={phase} label={title} onPressOutside={() => close()} onBack={() => close()}>
      <View style={styles.card}>
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        <ScrollView style={styles.list}>
          {line &&
            unitsOf(line).map((unit) => {
              const current = String(unit.sodid) === String(line.sodid);
              return (
                <Pressable
                  key={unit.sodid}
                  role="button"
                  disabled={current}
                  aria-selected={current}
                  android_ripple={{ color: look.line }}
                  style={styles.unit}
                  onPress={() => close(() => onPick(line, unit))}
                >
                  <Text style={[styles.name, current && styles.current]}>{unit.sonama}</Text>
                </Pressable>
              );
            })}
        </ScrollView>
      </View>
    </Popup>
  );
};

const styles = StyleSheet.create({
  card: {
    alignSelf: 'center',
    width: '80%',
    maxWidth: 360,
    maxHeight: '80%',
    paddingVertical: 12,
    borderRadius: look.radius,
    backgroundColor: 'white',
  },
  title: { paddingHorizontal: 20, paddingVertical: 10, fontSize: 18, fontWeight: 'bold', color: look.ink },
  list: { flexGrow: 0 },
  unit: { minHeight: 50, justifyContent: 'center', paddingHorizontal: 20 },
  name: { fontSize: 16, color: look.ink },
  current: { color: '#9AA5B1' },
});
