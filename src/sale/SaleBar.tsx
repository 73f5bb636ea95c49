import { StatusBar } from 'expo-status-bar';
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Icon } from '#/core/ui/Icon';
import { IconTouch } from '#/core/ui/IconTouch';
import { badge, font, look } from '#/core/ui/look';

type Props = { icon: string; name: string; shift: string; onBack: () => void; children: ReactNode };

/** Who sells, in which shift. */
export const SaleBar = ({ icon, name, shift, onBack, children }: Props) => {
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.bar, { paddingTop: top }]}>
      <StatusBar style="light" />
      <IconTouch label="Kembali" name={icon} color={look.white} onPress={onBack} />
      <View style={styles.who}>
        <Text style={styles.name} numberOfLines={1}>
          {name || '-'}
        </Text>
        <Text style={badge}>{shift}</Text>
      </View>
      {children}
    </View>
  );
};

export const barHeight = 56;

/** Marks what tells of the member promotions. */
export const InfoMark = () => (
  <View style={styles.info}>
    <Icon name="info" size={14} color={look.white} />
  </View>
);

type ChoiceProps = { icon: string; text: string; label?: string; disabled?: boolean; style?: StyleProp<ViewStyle>; onPress: () => void };

/** The warehouse or the sales person, who can be changed. */
export const Choice = ({ icon, text, label, disabled = false, style, onPress }: ChoiceProps) => (
  <Pressable
    role="button"
    aria-label={label}
    disabled={disabled}
    style={[styles.choice, disabled && styles.locked, style]}
    onPress={onPress}
  >
    <Icon name={icon} size={16} />
    <Text style={styles.choiceText} numberOfLines={2}>
      {text}
    </Text>
  </Pressable>
);

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: 4, paddingHorizontal: 4, backgroundColor: look.brand },
  // however long the names are of what can be chosen beside it
  who: { flex: 1, minWidth: 200, minHeight: barHeight, flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { ...font.title, flexShrink: 1, color: look.white },
  info: { width: 28, height: 28, alignItems: 'center', justifyContent: 'center', borderRadius: look.round, backgroundColor: look.stop },
  choice: {
    flexShrink: 1,
    minHeight: look.touch,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    borderWidth: 1.5,
    borderColor: look.edge,
    borderRadius: look.radius,
    backgroundColor: look.white,
  },
  locked: { borderColor: look.soft, backgroundColor: look.soft },
  choiceText: { ...font.body, flexShrink: 1, lineHeight: 19 },
});
