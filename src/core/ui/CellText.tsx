import { PixelRatio, type StyleProp, Text, type TextStyle } from 'react-native';

import { font, look } from '#/core/ui/look';

type Props = {
  children: string;
  /** Of the cell. */
  width: number;
  size: 'body' | 'small' | 'label';
  style?: StyleProp<TextStyle>;
};

const padding = 4;
/** What a character has of the text's height. */
const widthOf = (character: string) => (/[.,:-]/.test(character) ? 0.3 : /[A-Z]/.test(character) ? 0.7 : 0.56);
const legible = 9;

/** The text of a table's cell. A number that is too long for it is written smaller, so that it doesn't go on in the next line. */
export const CellText = ({ children, width, size, style }: Props) => {
  const numbers = children.split(/\s/).filter((word) => /\d/.test(word));
  const longest = Math.max(0, ...numbers.map((word) => [...word].reduce((sum, character) => sum + widthOf(character), 0)));
  const usual = font[size].fontSize;
  const fitting = (width - 2 * padding - 1) / longest;
  // the phone draws it as much larger as its owner has set
  const fontSize = fitting < legible ? usual : Math.min(usual, fitting / PixelRatio.getFontScale());
  return <Text style={[{ width, fontSize, paddingHorizontal: padding, color: look.ink }, style]}>{children}</Text>;
};
