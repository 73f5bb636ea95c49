import { useFonts } from 'expo-font';
import { type StyleProp, Text, type TextStyle } from 'react-native';

/** The places in the icon font of the few icons that the first screen shows: the names of all of them take longer than the screen. */
const places = { warehouse: 0xf494, 'clinic-medical': 0xf7f2, 'user-md': 0xf0f0, 'chevron-right': 0xf054, 'arrow-left': 0xf060 };

const font = 'FontAwesome5Free-Solid';
// eslint-disable-next-line @typescript-eslint/no-require-imports -- a font, not code
const fonts = { [font]: require('@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/FontAwesome5_Solid.ttf') };

type Props = { name: keyof typeof places; size: number; color: string; style?: StyleProp<TextStyle> };

export const FirstIcon = ({ name, size, color, style }: Props) => {
  const [there] = useFonts(fonts);
  return (
    <Text aria-hidden selectable={false} style={[{ fontSize: size, lineHeight: size * 1.1, color, fontFamily: font }, style]}>
      {there && String.fromCodePoint(places[name])}
    </Text>
  );
};
