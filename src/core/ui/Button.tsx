import { ActivityIndicator, Pressable, type StyleProp, StyleSheet, Text, type TextStyle, type ViewStyle } from 'react-native';

import { Icon, type IconFamily } from '#/core/ui/Icon';
import { font, largeGrows, look } from '#/core/ui/look';

const kinds = {
  /** The one that leads on: once a screen. */
  go: { ground: look.go, text: look.white, frame: look.go },
  second: { ground: look.white, text: look.deep, frame: look.deep },
  /** Removes or refuses something. */
  danger: { ground: look.white, text: look.danger, frame: look.danger },
  quiet: { ground: 'transparent', text: look.deep, frame: 'transparent' },
  brand: { ground: look.brand, text: look.white, frame: look.brand },
  stop: { ground: look.stop, text: look.white, frame: look.stop },
};

export type ButtonProps = {
  text: string;
  onPress?: () => void;
  kind?: keyof typeof kinds;
  /** Stands in a row of a list, or at the foot of a screen. */
  place?: 'row' | 'foot';
  /** A label of 20 bold, as `brand`, `stop` and the foot of a screen have it. */
  large?: boolean;
  icon?: string;
  iconType?: IconFamily;
  iconStyle?: StyleProp<TextStyle>;
  /** An icon at the end. */
  after?: string;
  /** What the button does, where its text alone doesn't say it. */
  label?: string;
  disabled?: boolean;
  /** Stands for what is chosen by now. */
  selected?: boolean;
  /** Its work is going on: it spins and takes no presses. */
  busy?: boolean;
  textColor?: string;
  rippleColor?: string;
  style?: StyleProp<ViewStyle>;
};

export const Button = ({
  text,
  onPress,
  kind = 'second',
  place,
  large = kind === 'brand' || kind === 'stop' || place === 'foot',
  icon,
  iconType,
  iconStyle,
  after,
  label,
  disabled = false,
  selected,
  busy = false,
  textColor,
  rippleColor,
  style,
}: ButtonProps) => {
  const { ground, text: own, frame } = kinds[kind];
  const filled = ground === frame && kind !== 'quiet';
  const colour = disabled ? look.faint : (textColor ?? own);
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={busy}
      aria-selected={selected}
      disabled={disabled || busy}
      android_ripple={{ color: rippleColor ?? (filled ? look.ripple : look.line) }}
      style={[
        styles.button,
        { backgroundColor: ground, borderColor: frame },
        place && styles[place],
        style,
        disabled && (kind === 'quiet' ? undefined : styles.disabled),
      ]}
      onPress={onPress}
    >
      {busy ? (
        <ActivityIndicator size={20} color={colour} />
      ) : (
        icon !== undefined && <Icon type={iconType} name={icon} size={18} color={colour} style={iconStyle} />
      )}
      {text !== '' && (
        <Text
          maxFontSizeMultiplier={large ? largeGrows : smallGrows}
          style={[large ? font.title : font.strong, styles.text, { color: colour }]}
        >
          {text}
        </Text>
      )}
      {after !== undefined && <Icon name={after} size={18} color={colour} />}
    </Pressable>
  );
};

/** Up to the same size. */
const smallGrows = (largeGrows * font.title.fontSize) / font.strong.fontSize;

type IconButtonProps = Pick<ButtonProps, 'onPress' | 'textColor' | 'style' | 'rippleColor' | 'iconStyle' | 'disabled'> & {
  type?: IconFamily;
  name: string;
} & (
    | { text: string; label?: string }
    /** What the button does, where no text says it. */
    | { text?: undefined; label: string }
  );

/** @unused */
export const IconButtonPure = ({ text = '', type, name, ...button }: IconButtonProps) => (
  <Button {...button} text={text} icon={name} iconType={type} />
);

const styles = StyleSheet.create({
  button: {
    minWidth: look.touch,
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderWidth: 1.5,
    borderRadius: look.radius,
    overflow: 'hidden',
  },
  row: { minHeight: look.touch },
  foot: { minHeight: 56 },
  disabled: { borderColor: look.soft, backgroundColor: look.soft },
  text: { flexShrink: 1, textAlign: 'center' },
});
