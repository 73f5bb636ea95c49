import type { TextInput } from 'react-native';

/** Selects what a field holds, so that the next text replaces it. */
export const selectAll = (field: TextInput, text: string): void => field.setSelection(0, text.length);
