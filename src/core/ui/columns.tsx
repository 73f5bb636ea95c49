import { Children, type ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

/** Cards stand in one column on a phone, side by side on a tablet. `width` is what one column has of the window. */
export function useColumns() {
  const { width } = useWindowDimensions();
  const count = width >= 700 ? 2 : 1;
  return { count, width: width / count };
}

/** Lays cards out in as many columns as there is room for, each as high as its cards: they are read from left to right. */
export const Columns = ({ children }: { children: ReactNode }) => {
  const { count } = useColumns();
  const cards = Children.toArray(children);
  return (
    <View style={styles.columns}>
      {Array.from({ length: count }, (_, column) => (
        <View key={column} style={styles.column}>
          {cards.filter((_card, at) => at % count === column)}
        </View>
      ))}
    </View>
  );
};

const gap = 12;
const styles = StyleSheet.create({ columns: { flexDirection: 'row', gap }, column: { flex: 1, gap } });
