import { TextInput } from 'react-native';

/** Gives a field the focus, unless another one has it: somebody types there, or the rest of a code is on its way to it. */
export const focusIfFree = (field: TextInput | null): void => {
  if (!TextInput.State.currentlyFocusedInput()) field?.focus();
};
