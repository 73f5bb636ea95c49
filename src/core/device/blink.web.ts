import { StyleSheet } from 'react-native';

import { look } from '#/core/ui/look';

/** The page's own animation: ours would draw each of its pictures anew, also while the user works. */
const between = (from: object, to: object): object => ({
  ...from,
  animationKeyframes: { '0%': from, '50%': to, '100%': from },
  animationDelay: '1.2s',
  animationDuration: '1.2s',
  animationIterationCount: 'infinite',
  animationTimingFunction: 'linear',
});

const blinking = StyleSheet.create({
  ground: between({ backgroundColor: look.danger }, { backgroundColor: look.white }),
  text: between({ color: look.white }, { color: look.danger }),
  shown: between({ opacity: 0 }, { opacity: 1 }),
});
const resting = StyleSheet.create({ ground: { backgroundColor: look.danger }, text: { color: look.white }, shown: { opacity: 0 } });

export const useBlink = (still: boolean) => (still ? resting : blinking);
