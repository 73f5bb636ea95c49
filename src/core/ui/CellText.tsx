import { type StyleProp, Text, type TextStyle } from 'react-native';

import { font, look } from '#/core/ui/look';

type Props = {
  children: string;
  /** Of the cell. */
  width: number;
  size: 'body' | 'small' | 'label';
  style?: StyleProp<TextStyle>;
};

const padding = 4;
/** What a digit has of the text's height. */
const digit = 0.53;

/** The text of a table's cell. A number that is too long for it is written smaller, so that it doesn't go on in the next line. */
export const CellText = ({ children, width, size, style }: Props) => {
  const numbers = children.split(/\s/).filter((word) => /\d/.test(word));
  const longest = Math.max(1, ...numbers.map((word) => word.length));
  const fontSize = Math.max(9, Math.min(font[size].fontSize, (width - 2 * padding - 1) / (longest * digit)));
  return <Text style={[{ width, fontSize, paddingHorizontal: padding, color: look.ink }, style]}>{children}</Text>;
};
