import { StyleSheet } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { look } from '#/core/ui/look';

/** Blinks behind the amount that the keypad writes into. */
export const cursor = { width: 2, height: 24, on: 'rgb(85, 85, 85)', off: look.white };

/** The payment's own keypad. */
export const keypad = {
  ground: themeobject.lightgray,
  key: look.white,
  erase: themeobject.materialred,
  done: themeobject.materialgreen,
  digit: { fontSize: 22, color: look.ink },
};

/** What a printer will put on paper is shown as it does: small, dark and dense. */
export const paper = StyleSheet.create({
  text: { fontSize: 14, lineHeight: 20, color: look.ink },
  small: { fontSize: 12, lineHeight: 17, color: look.ink },
});
