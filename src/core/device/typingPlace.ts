import { TextInput } from 'react-native';

/** Leads back to the field that somebody types in. A window that opens over it takes the focus. */
export function typingPlace(): () => void {
  const field = TextInput.State.currentlyFocusedInput() as { isConnected?: boolean; focus: () => void } | null;
  return () => void (field?.isConnected && field.focus());
}
