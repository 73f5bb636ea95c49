import type { TextInput } from 'react-native';

export const selectAll = (field: TextInput): void => (field as unknown as HTMLInputElement).select();
