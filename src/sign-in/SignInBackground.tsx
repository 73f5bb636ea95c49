import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { colorsRole } from '#/sign-in/colorsRole';

/** From the top right to the bottom left of what holds it. */
export const SignInGradient = () => (
  <LinearGradient
    colors={[colorsRole.background1, themeobject.main]}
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
        backgroundColor: 'white',
      }}
    />
  );
};
