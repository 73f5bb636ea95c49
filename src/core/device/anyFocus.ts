import { TextInput } from 'react-native';

/** Whether somebody is typing, or about to. */
export const anyFocus = (): boolean => TextInput.State.currentlyFocusedInput() !== null;
