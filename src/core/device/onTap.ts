/** Runs at a tap into a text field, once that has put the caret there. */
export const onTap = (run: () => void): object => ({ onPress: run });
