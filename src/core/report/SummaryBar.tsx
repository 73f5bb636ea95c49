import { Pressable, StyleSheet, Text, View } from 'react-native';

import { font, largeGrows, look, shadow } from '#/core/ui/look';

type Props = {
  text?: string;
  /** The badge before the text. */
  left?: string;
  disableLeft?: boolean;
  right?: string;
  onPress?: () => void;
  backgroundColor?: string;
  foregroundColor?: string;
};

/** Floats over the bottom of a list and shows its total. */
export const SummaryBar = ({
  text,
  left,
  disableLeft,
  right,
  onPress,
  backgroundColor = look.brand,
  foregroundColor = look.white,
}: Props) => {
  const bold = { ...font.title, color: foregroundColor };
  return (
    <Pressable
      role={onPress ? 'button' : undefined}
      disabled={!onPress}
      android_ripple={{ color: foregroundColor }}
      style={[styles.card, { backgroundColor }]}
      onPress={onPress}
    >
      {!disableLeft && (
        <View style={[styles.badge, { backgroundColor: foregroundColor }]}>
          <Text style={[bold, { color: backgroundColor }]}>{left}</Text>
        </View>
      )}
      <Text maxFontSizeMultiplier={largeGrows} style={[styles.text, bold]}>
        {text}
      </Text>
      <Text maxFontSizeMultiplier={largeGrows} style={[styles.right, bold]}>
        {right}
      </Text>
    </Pressable>
  );
};

const styles = StyleSheet.create({
  card: {
    position: 'absolute',
    left: look.margin,
    right: look.margin,
    bottom: look.margin,
    minHeight: 48,
    flexDirection: 'row',
    // a long amount takes a line of its own
    flexWrap: 'wrap',
    alignItems: 'center',
    paddingHorizontal: 12,
    paddingVertical: 10,
    borderRadius: look.radius,
    overflow: 'hidden',
    ...shadow,
  },
  badge: { marginRight: 8, paddingHorizontal: 8, paddingVertical: 2, borderRadius: look.radius },
  // a phone takes one that may shrink, too, for as narrow as can be: the amount would never get a line of its own
  text: { flexGrow: 1, marginRight: 8 },
  right: { marginLeft: 'auto' },
});
