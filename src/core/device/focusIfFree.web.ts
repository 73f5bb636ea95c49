import type { TextInput } from 'react-native';

/**
 * A button that was reached with the keyboard keeps it. One that was tapped doesn't: the Enter of the next code would press it again. What a
 * window holds has it as long as that is open.
 */
export const focusIfFree = (field: TextInput | null): void => {
  const now = document.activeElement;
  const window = now?.closest('[aria-modal]');
  const isThere = !window || window.contains(field as unknown as HTMLElement | null);
  if (isThere && now?.matches(':not(input, textarea, :focus-visible)')) field?.focus();
};
