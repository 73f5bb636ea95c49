import type { ComponentType } from 'react';
import type { StyleProp, TextStyle } from 'react-native';

import { themeobject } from '#/core/stage/theme';

type Family = ComponentType<{ name: string; size?: number; color?: string; style?: StyleProp<TextStyle>; solid?: boolean; 'aria-hidden'?: boolean }>;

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

type Props = {
  name: string;
  /** The theme's menu icons name their family as text; an unknown one draws from FontAwesome 5. */
  type?: IconFamily | (string & {});
  size?: number;
  color?: string;
  style?: StyleProp<TextStyle>;
  /** The filled form of a FontAwesome 5 icon. */
  solid?: boolean;
};

/** A picture only: what it means stands in the label of the control around it. */
export const Icon = ({ name, type = 'FontAwesome5', size = 18, color = themeobject.main, style, solid }: Props) => {
  const Glyph = (families[type as IconFamily] ?? families.FontAwesome5)();
  return <Glyph aria-hidden name={name} size={size} color={color} style={style} {...(solid && { solid })} />;
};
