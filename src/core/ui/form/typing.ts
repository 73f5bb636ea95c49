let unfinished: (() => boolean) | undefined;

/** A field for numbers says how to finish what is being typed in it, and that it is finished. */
export const setTyping = (finish: (() => boolean) | undefined): void => {
  unfinished = finish;
};

/**
 * Takes over a number that is still being typed, before a button does anything with it: on a phone a tap on a button leaves
 * the field, and the keyboard, as they are. Says no when the number was refused.
 */
export const finishTyping = (): boolean => unfinished?.() ?? true;
