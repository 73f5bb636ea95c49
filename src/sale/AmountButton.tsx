import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';

import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';
import { s } from '#/sale/look';

type Props = {
  icon: string;
  /** What it comes to, and one line below. */
  amount: string;
  text: string;
  label: string;
  disabled?: boolean;
  busy?: boolean;
  onPress: () => void;
};

/** The button that leads on, with what it is about. */
export const AmountButton = ({ icon, amount, text, label, disabled = false, busy = false, onPress }: Props) => {
  const colour = disabled ? look.faint : look.white;
  const size = amount.length > 12 ? styles.long : amount.length > 9 ? font.title : s.buttonAmount;
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={busy}
      disabled={disabled || busy}
      android_ripple={{ color: look.ripple }}
      style={[styles.button, disabled && styles.disabled]}
      onPress={onPress}
    >
      {busy ? <ActivityIndicator size={20} color={colour} /> : <Icon name={icon} size={18} color={colour} />}
      <View style={styles.texts}>
        <Text style={[size, { color: colour }]} numberOfLines={1} adjustsFontSizeToFit>
          {amount}
        </Text>
        <Text style={[font.small, { color: colour }]}>{text}</Text>
      </View>
      <Icon name="chevron-right" size={14} color={colour} />
    </Pressable>
  );
};

const styles = StyleSheet.create({
  button: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: look.radius,
    overflow: 'hidden',
    backgroundColor: look.go,
  },
  disabled: { backgroundColor: look.soft },
  long: { ...font.body, fontWeight: 'bold' },
  texts: { flexGrow: 1, flexShrink: 1 },
});
