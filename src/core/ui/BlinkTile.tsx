import { type ReactNode, useEffect, useRef } from 'react';
import { Animated, Easing, Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { nativeDriver } from '#/core/device/animation';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';

type Props = { icon: string; text: string; onPress: () => void; style?: StyleProp<ViewStyle>; children?: ReactNode };
const red = look.danger;
const { white } = look;

/** Red and white in turn: something waits. */
export const BlinkTile = ({ icon, text, onPress, style, children }: Props) => {
  const blink = useBlink();
  const between = (from: string, to: string) => blink.interpolate({ inputRange: [0, 1, 2], outputRange: [from, to, from] });
  const faded = { opacity: blink.interpolate({ inputRange: [0, 1, 2], outputRange: [0, 1, 0] }) };
  return (
    <Animated.View testID="blinks" style={[styles.tile, { backgroundColor: between(red, white) }, style]}>
      <Pressable role="button" style={styles.touch} onPress={onPress}>
        <View style={styles.content}>
          <View>
            <Icon name={icon} size={18} color={white} />
            <Animated.View style={[StyleSheet.absoluteFill, faded]}>
              <Icon name={icon} size={18} color={red} />
            </Animated.View>
          </View>
          <Animated.Text style={[styles.label, { color: between(white, red) }]}>{text}</Animated.Text>
          {children}
        </View>
      </Pressable>
    </Animated.View>
  );
};

/** From 0 over 1 to 2 in each 1.2 seconds, for the first time after as long. */
function useBlink() {
  const value = useRef(new Animated.Value(0)).current;
  useEffect(() => {
    const blinking = Animated.loop(
      Animated.timing(value, { toValue: 2, duration: 1200, easing: Easing.linear, useNativeDriver: nativeDriver }),
    );
    const begin = setTimeout(() => blinking.start(), 1200);
    return () => {
      clearTimeout(begin);
      blinking.stop();
    };
  }, [value]);
  return value;
}

const styles = StyleSheet.create({
  tile: { borderRadius: look.radius, borderWidth: 1, borderColor: red },
  touch: { minHeight: look.touch, alignItems: 'center', justifyContent: 'center', paddingVertical: 6 },
  content: { width: '87%', flexDirection: 'row', alignItems: 'center', gap: 12 },
  label: { flex: 1, fontSize: 12.5, fontWeight: 'bold' },
});
