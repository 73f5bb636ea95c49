import { Children, type ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

/** Cards stand in one column on a phone, side by side on a tablet. `width` is what one column has of the window. */
export function useColumns() {
  const { width } = useWindowDimensions();
  const count = width >= 700 ? 2 : 1;
  return { count, width: width / count };
}

/** Lays cards out in as many columns as there is room for. */
export const Columns = ({ children }: { children: ReactNode }) => {
  const { count } = useColumns();
  return (
    <View style={styles.columns}>
      {Children.toArray(children).map((card, at) => (
        <View key={at} style={[styles.cell, { width: `${100 / count}%` }]}>
          {card}
        </View>
      ))}
    </View>
  );
};

const gap = 12;
const styles = StyleSheet.create({
  columns: { flexDirection: 'row', flexWrap: 'wrap', margin: -gap / 2 },
  cell: { padding: gap / 2 },
});
