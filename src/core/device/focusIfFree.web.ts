import type { TextInput } from 'react-native';

/** Also a button that was reached with the keyboard keeps it. */
export const focusIfFree = (field: TextInput | null): void => {
  if (document.activeElement === document.body) field?.focus();
};
