import { Pressable, StyleSheet, View } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';
import { PoppinsText } from '#/core/ui/PoppinsText';
import type { KeypadKey } from '#/sale/invoiceFields';

type Props = {
  visible: boolean;
  onKeyPress: (key: KeypadKey) => void;
  /** Offers the key for decimals. */
  commaVisible: boolean;
};

const rows: KeypadKey[][] = [
  ['7', '8', '9'],
  ['4', '5', '6'],
  ['1', '2', '3'],
  ['0', '000', '.'],
];

/** Stands below the payment's fields, which stay in sight above it. */
export const NumericKeypad = ({ visible, onKeyPress, commaVisible }: Props) => {
  if (!visible) return null;
  return (
    <View role="group" aria-label="Papan angka" style={styles.panel}>
      <View style={styles.digits}>
        {rows.map((keys) => (
          <View key={keys[0]} style={styles.row}>
            {keys.map((key) =>
              key === '.' && !commaVisible ? (
                <View key={key} style={styles.place} />
              ) : (
                <Pressable
                  key={key}
                  role="button"
                  android_ripple={ripple}
                  style={[styles.place, styles.key]}
                  onPress={() => onKeyPress(key)}
                >
                  <PoppinsText type="semibold" style={styles.text}>
                    {key}
                  </PoppinsText>
                </Pressable>
              ),
            )}
          </View>
        ))}
      </View>
      <View style={styles.side}>
        <Pressable
          role="button"
          aria-label="Hapus angka"
          android_ripple={ripple}
          style={[styles.place, styles.key]}
          onPress={() => onKeyPress('backspace')}
        >
          <Icon type="Ionicons" name="backspace-outline" size={28} color={themeobject.materialred} />
        </Pressable>
        <Pressable role="button" android_ripple={ripple} style={[styles.place, styles.key]} onPress={() => onKeyPress('clear')}>
          <PoppinsText type="semibold" style={styles.text}>
            C
          </PoppinsText>
        </Pressable>
        <Pressable
          role="button"
          aria-label="Selesai"
          android_ripple={ripple}
          style={[styles.place, styles.key, styles.done]}
          onPress={() => onKeyPress('done')}
        >
          <Icon name="check" size={26} color={themeobject.materialgreen} />
        </Pressable>
      </View>
    </View>
  );
};

const ripple = { color: themeobject.lightgray };
const gap = 6;
const height = 52;

const styles = StyleSheet.create({
  panel: { flexDirection: 'row', gap, padding: gap, backgroundColor: themeobject.lightgray },
  digits: { flex: 3, gap },
  side: { flex: 1, gap },
  row: { flexDirection: 'row', gap },
  place: { flexGrow: 1, flexBasis: 0, minHeight: height },
  key: { alignItems: 'center', justifyContent: 'center', borderRadius: 8, overflow: 'hidden', backgroundColor: 'white' },
  done: { flexGrow: 2 },
  text: { fontSize: 22, color: look.ink },
});
