import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { useSideways } from '#/core/device/screen';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';

import type { KeypadKey } from './invoiceFields';
import { keypad } from './look';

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

/** The payment's fields with the keypad below them; beside them on a phone held sideways, where it would cover the total. */
export const WithKeypad = ({ children, ...keypad }: Props & { children: ReactNode }) => {
  const beside = useSideways();
  return (
    <View style={[styles.fields, beside && styles.sideways]}>
      <View style={styles.fields}>{children}</View>
      <NumericKeypad beside={beside} {...keypad} />
    </View>
  );
};

const NumericKeypad = ({ visible, onKeyPress, commaVisible, beside }: Props & { beside: boolean }) => {
  const { height } = useWindowDimensions();
  if (!visible) return null;
  return (
    <View role="group" aria-label="Papan angka" style={[styles.panel, height < 700 && styles.low, beside && styles.beside]}>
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
                  <Text style={styles.text}>{key}</Text>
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
          <Icon type="Ionicons" name="backspace-outline" size={28} color={keypad.erase} />
        </Pressable>
        <Pressable role="button" android_ripple={ripple} style={[styles.place, styles.key]} onPress={() => onKeyPress('clear')}>
          <Text style={styles.text}>C</Text>
        </Pressable>
        <Pressable
          role="button"
          aria-label="Selesai"
          android_ripple={ripple}
          style={[styles.place, styles.key, styles.done]}
          onPress={() => onKeyPress('done')}
        >
          <Icon name="check" size={26} color={keypad.done} />
        </Pressable>
      </View>
    </View>
  );
};

const ripple = { color: look.line };
const gap = 6;
const high = (key: number) => 4 * key + 5 * gap;

const styles = StyleSheet.create({
  panel: { height: high(52), flexDirection: 'row', gap, padding: gap, backgroundColor: keypad.ground },
  /** On small phones the change has to stay in sight above it. */
  low: { height: high(look.touch) },
  beside: { width: 300, height: 'auto' },
  fields: { flex: 1 },
  sideways: { flexDirection: 'row' },
  digits: { flex: 3, gap },
  side: { flex: 1, gap },
  row: { flex: 1, flexDirection: 'row', gap },
  place: { flexGrow: 1, flexBasis: 0 },
  key: { alignItems: 'center', justifyContent: 'center', borderRadius: look.radius, overflow: 'hidden', backgroundColor: keypad.key },
  done: { flexGrow: 2 },
  text: { ...keypad.digit, fontWeight: 'bold' },
});
