/** Also a button that was reached with the keyboard counts. */
export const anyFocus = (): boolean => document.activeElement !== document.body;
