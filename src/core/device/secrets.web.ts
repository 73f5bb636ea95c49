import AsyncStorage from '@react-native-async-storage/async-storage';

/** A browser has no encrypted store: its own storage keeps these texts from other sites. */
export const getSecret = (key: string): Promise<string | null> => AsyncStorage.getItem(key);
export const setSecret = (key: string, text: string): Promise<void> => AsyncStorage.setItem(key, text);
export const removeSecret = (key: string): Promise<void> => AsyncStorage.removeItem(key);
export const leaveSecrets = () => {};
