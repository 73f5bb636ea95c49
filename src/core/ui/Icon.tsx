import type { ComponentType } from 'react';
import type { StyleProp, TextProps, TextStyle } from 'react-native';

import { themeobject } from '#/core/stage/theme';

type Family = ComponentType<TextProps & { name: string; size?: number; color?: string; solid?: boolean }>;

/* eslint-disable @typescript-eslint/no-require-imports -- a family's names and font load with its first icon */
const families = {
  Entypo: () => require('@expo/vector-icons/Entypo').default as Family,
  EvilIcons: () => require('@expo/vector-icons/EvilIcons').default as Family,
  FontAwesome: () => require('@expo/vector-icons/FontAwesome').default as Family,
  FontAwesome5: () => require('@expo/vector-icons/FontAwesome5').default as Family,
  Fontisto: () => require('@expo/vector-icons/Fontisto').default as Family,
  Foundation: () => require('@expo/vector-icons/Foundation').default as Family,
  Ionicons: () => require('@expo/vector-icons/Ionicons').default as Family,
  MaterialCommunityIcons: () => require('@expo/vector-icons/MaterialCommunityIcons').default as Family,
  MaterialIcons: () => require('@expo/vector-icons/MaterialIcons').default as Family,
};

export type IconFamily = keyof typeof families;

type Props = TextProps & {
  name: string;
  /** The theme's menu icons name their family as text; an unknown one draws from FontAwesome 5. */
  type?: IconFamily | (string & {});
  size?: number;
  color?: string;
  /** The filled form of a FontAwesome 5 icon. */
  solid?: boolean;
};

/** A picture only: what it means stands in the label of the control around it. */
export const Icon = ({ name, type = 'FontAwesome5', size = 18, color = themeobject.main, solid, ...props }: Props) => {
  const Glyph = (families[type as IconFamily] ?? families.FontAwesome5)();
  return <Glyph aria-hidden={!props.onPress} name={name} size={size} color={color} {...(solid && { solid })} {...props} />;
};

/** An icon of the FontAwesome 5 set, centred in its row. @unused */
export const FontAwesome5Icon = ({
  name = 'fish',
  color = 'grey',
  fontSizeIcon = 15,
  style,
  propIcon,
}: {
  name?: string;
  color?: string;
  fontSizeIcon?: number;
  style?: StyleProp<TextStyle>;
  propIcon?: Omit<TextProps, 'style'> & { solid?: boolean };
}) => <Icon name={name} color={color} size={fontSizeIcon} style={[{ textAlignVertical: 'center' }, style]} {...propIcon} />;
