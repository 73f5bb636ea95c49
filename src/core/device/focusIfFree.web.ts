import type { TextInput } from 'react-native';

/** A button that was reached with the keyboard keeps it. One that was tapped doesn't: the Enter of the next code would press it again. */
export const focusIfFree = (field: TextInput | null): void => {
  const now = document.activeElement;
  if (now?.matches(':not(input, textarea, :focus-visible)') && !now.closest('[aria-modal]')) field?.focus();
};
