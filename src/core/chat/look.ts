import { look } from '#/core/ui/look';

export type BubbleColours = { own: string; ownText: string; other: string; otherText: string };

/** Whose message it is shows in its colour. */
export const bubble: BubbleColours = { own: look.brand, ownText: look.white, other: look.soft, otherText: 'black' };
