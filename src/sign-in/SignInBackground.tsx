import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { look } from '#/core/ui/look';
import { colorsRole } from '#/sign-in/look';

/** From the top right to the bottom left of what holds it. */
export const SignInGradient = () => (
  <LinearGradient
    colors={[colorsRole.background1, look.brand]}
    start={{ x: 1, y: 0 }}
    end={{ x: 0, y: 1 }}
    style={StyleSheet.absoluteFill}
  />
);

/** A white sheet with a curved top, from `top` down beyond the end of what holds it, which cuts it off. */
export const WhiteArc = ({ top }: { top: number }) => {
  const { width } = useWindowDimensions();
  return (
    <View
      style={{
        position: 'absolute',
        top,
        bottom: -width,
        left: -width / 3,
        right: -width / 3,
        borderTopLeftRadius: 2 * width,
        borderTopRightRadius: 2 * width,
        backgroundColor: look.white,
      }}
    />
  );
};
