import { type ReactNode, use } from 'react';
import { Animated, Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { useBlink } from '#/core/device/blink';
import { Covered } from '#/core/navigation/Area';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';

type Props = { icon: string; text: string; onPress: () => void; style?: StyleProp<ViewStyle>; children?: ReactNode };

/** Red and white in turn: something waits. It rests while another screen covers it. */
export const BlinkTile = ({ icon, text, onPress, style, children }: Props) => {
  const blink = useBlink(use(Covered));
  return (
    <Animated.View testID="blinks" style={[styles.tile, blink.ground, style]}>
      <Pressable role="button" style={styles.touch} onPress={onPress}>
        <View style={styles.content}>
          <View>
            <Icon name={icon} size={18} color={look.white} />
            <Animated.View style={[StyleSheet.absoluteFill, blink.shown]}>
              <Icon name={icon} size={18} color={look.danger} />
            </Animated.View>
          </View>
          <Animated.Text style={[styles.label, blink.text]}>{text}</Animated.Text>
          {children}
        </View>
      </Pressable>
    </Animated.View>
  );
};

const styles = StyleSheet.create({
  tile: { borderRadius: look.radius, borderWidth: 1, borderColor: look.danger },
  touch: { minHeight: look.touch, alignItems: 'center', justifyContent: 'center', paddingVertical: 6 },
  content: { width: '87%', flexDirection: 'row', alignItems: 'center', gap: 12 },
  label: { flex: 1, fontSize: 12.5, fontWeight: 'bold' },
});
