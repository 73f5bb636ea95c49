import { Pressable, StyleSheet, Text, View } from 'react-native';

import { themeobject } from '#/core/stage/theme';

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
  backgroundColor = themeobject.main,
  foregroundColor = 'white',
}: Props) => {
  const bold = { fontWeight: 'bold', color: foregroundColor } as const;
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
      <Text style={[styles.text, bold]}>{text}</Text>
      <Text style={bold}>{right}</Text>
    </Pressable>
  );
};

const styles = StyleSheet.create({
  card: {
    position: 'absolute',
    left: 10,
    right: 10,
    bottom: 10,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 12,
    paddingVertical: 10,
    borderRadius: 8,
    overflow: 'hidden',
    boxShadow: '0 2px 6px rgba(0, 0, 0, 0.25)',
  },
  badge: { marginRight: 8, paddingHorizontal: 8, paddingVertical: 2, borderRadius: 8 },
  text: { flex: 1, marginRight: 8 },
});
