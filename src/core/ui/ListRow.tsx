import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';

import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';

type Props = {
  name: string;
  /** One line each. */
  facts?: readonly (string | undefined)[];
  /** In a list to choose from: whether it is the current one, which is marked. */
  chosen?: boolean;
  disabled?: boolean;
  onPress?: () => void;
  /** What a tap on the row does, where its name alone doesn't say it. */
  label?: string;
  /** Stands before the name: a picture, an icon. */
  before?: ReactNode;
  style?: StyleProp<ViewStyle>;
  /** Controls and amounts at the right. */
  children?: ReactNode;
};

/** One row of a list. */
export const ListRow = ({ name, facts = [], chosen, disabled = false, onPress, label, before, style, children }: Props) => {
  const row = [styles.row, chosen && styles.chosen, style];
  const content = (
    <>
      {before}
      <View style={styles.texts}>
        <Text style={[font.strong, disabled && { color: look.faint }, chosen && { color: look.deep }]}>{name}</Text>
        {facts.filter(Boolean).map((fact, at) => (
          <Text key={at} style={font.small}>
            {fact}
          </Text>
        ))}
      </View>
      {children}
      {chosen && <Icon name="check" />}
    </>
  );
  if (!onPress) return <View style={row}>{content}</View>;
  return (
    <Pressable
      role={chosen === undefined ? 'button' : 'radio'}
      aria-label={label}
      aria-checked={chosen}
      disabled={disabled}
      android_ripple={{ color: look.line }}
      style={row}
      onPress={onPress}
    >
      {content}
    </Pressable>
  );
};

const styles = StyleSheet.create({
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: look.margin,
    paddingVertical: 8,
    borderBottomWidth: 1,
    borderBottomColor: look.line,
    backgroundColor: look.white,
  },
  chosen: { backgroundColor: look.tint },
  texts: { flex: 1 },
});
