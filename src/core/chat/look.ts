import { look } from '#/core/ui/look';

/** Whose message it is shows in its colour. */
export const bubble = { own: look.brand, ownText: look.white, other: look.soft, otherText: 'black' };
