let unfinished: (() => boolean) | undefined;

/** A quantity box says how to finish what is being typed in it, and that it is finished. */
export const setTyping = (finish: (() => boolean) | undefined): void => {
  unfinished = finish;
};

/**
 * Takes over a quantity that is still being typed, before anything else happens to the sale: on a phone a tap on a button
 * leaves the box, and the keyboard, as they are. Says no when the quantity was refused.
 */
export const finishTyping = (): boolean => unfinished?.() ?? true;
