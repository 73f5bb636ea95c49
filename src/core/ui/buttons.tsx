import { Pressable, type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from 'react-native';

import { Icon, type IconFamily } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';

type ButtonProps = {
  text: string;
  onPress?: () => void;
  textColor?: string;
  style?: StyleProp<ViewStyle>;
  rippleColor?: string;
};

export const Button = ({ text, onPress, textColor, style, rippleColor }: ButtonProps) => (
  <Pressable role="button" android_ripple={{ color: rippleColor }} onPress={onPress}>
    <View style={[styles.row, style]}>
      <Text style={[styles.text, { color: textColor }]}>{text}</Text>
    </View>
  </Pressable>
);

type IconButtonProps = Omit<ButtonProps, 'text'> & {
  type?: IconFamily;
  name: string;
  iconStyle?: StyleProp<TextStyle>;
  disabled?: boolean;
} & (
    | { text: string; label?: string }
    /** What the button does, where no text says it. */
    | { text?: undefined; label: string }
  );

export const IconButtonPure = ({
  text,
  label,
  onPress,
  type,
  name,
  textColor,
  style,
  rippleColor,
  iconStyle,
  disabled = false,
}: IconButtonProps) => (
  <Pressable role="button" aria-label={label} disabled={disabled} android_ripple={{ color: rippleColor }} onPress={onPress}>
    <View style={[styles.row, style]}>
      <Icon type={type} name={name} color={textColor} style={iconStyle} />
      {text !== undefined && <Text style={[styles.text, { color: textColor, marginLeft: 8 }]}>{text}</Text>}
    </View>
  </Pressable>
);

const styles = StyleSheet.create({
  row: {
    minWidth: look.touch,
    minHeight: look.touch,
    paddingHorizontal: 12,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 5,
  },
  text: { flexShrink: 1, fontWeight: 'bold', textAlign: 'center', fontFamily: look.light, fontSize: 15 },
});
