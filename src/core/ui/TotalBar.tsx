import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { column, font, look } from '#/core/ui/look';

type Props = {
  /** What they are and what they come to. One alone is drawn large. */
  sums: readonly { name: string; amount: string }[];
  /** The button that leads on. */
  children?: ReactNode;
};

/** The foot of a screen that reckons. */
export const TotalBar = ({ sums, children }: Props) => (
  <View style={styles.bar}>
    <View style={styles.row}>
      <View style={styles.part}>
        {sums.map(({ name, amount }) =>
          sums.length === 1 ? (
            <View key={name}>
              <Text style={font.small}>{name}</Text>
              <Text numberOfLines={1} adjustsFontSizeToFit style={font.total}>
                {amount}
              </Text>
            </View>
          ) : (
            <View key={name} style={styles.sum}>
              <Text style={[font.small, styles.name]}>{name}</Text>
              <Text numberOfLines={1} adjustsFontSizeToFit style={styles.amount}>
                {amount}
              </Text>
            </View>
          ),
        )}
      </View>
      {children !== undefined && <View style={[styles.part, sums.length === 1 ? styles.button : styles.total]}>{children}</View>}
    </View>
  </View>
);

const styles = StyleSheet.create({
  bar: { borderTopWidth: 1, borderTopColor: look.line, backgroundColor: look.white },
  row: { ...column, flexDirection: 'row', alignItems: 'center', gap: 8, padding: look.margin },
  // each as wide as it needs, and half of what is left
  part: { flexGrow: 1, flexShrink: 1 },
  // its text goes on in a second line before the amount is cut off
  button: { flexShrink: 10_000, minWidth: 140 },
  // beside several sums it tells what they come to
  total: { flexShrink: 0 },
  sum: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between', gap: 4 },
  name: { flexShrink: 1 },
  amount: { ...font.small, marginLeft: 'auto', fontWeight: 'bold', color: look.ink },
});
