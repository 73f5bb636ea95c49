import { StyleSheet, Text, View } from 'react-native';

type Props = {
  text: string;
  /** Where it points to, as parts of the drawing's width and height, from the bottom left. */
  x: number;
  y: number;
  colour?: string;
  textColour?: string;
};

/** The value of what was tapped. It stands over its place and never leaves the drawing's sides. */
export const Marker = ({ text, x, y, colour = 'yellow', textColour = 'black' }: Props) => (
  <View style={[styles.row, { bottom: `${100 * y}%` }]}>
    <View style={{ flexGrow: x }} />
    <Text role="status" aria-live="polite" style={[styles.marker, { backgroundColor: colour, color: textColour }]}>
      {text}
    </Text>
    <View style={{ flexGrow: 1 - x }} />
  </View>
);

const styles = StyleSheet.create({
  row: { position: 'absolute', left: 0, right: 0, flexDirection: 'row', pointerEvents: 'none' },
  marker: {
    flexShrink: 1,
    marginBottom: 4,
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: 4,
    overflow: 'hidden',
    fontSize: 14,
    fontWeight: 'bold',
  },
});
