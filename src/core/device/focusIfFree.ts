import { TextInput } from 'react-native';

/**
 * Gives a field the focus, unless another one has it: somebody types there, or the rest of a code is on its way to it. React Native
 * goes on naming a field that had it when its window or screen went.
 */
export const focusIfFree = (field: TextInput | null): void => {
  const focused = TextInput.State.currentlyFocusedInput() as { isConnected?: boolean } | null;
  if (!focused?.isConnected) field?.focus();
};
