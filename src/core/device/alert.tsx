import { Alert } from 'react-native';

export type AlertButton = { text: string; onPress?: () => void };

/** The system's own alert: a title, a text and up to three buttons. */
export const systemAlert = (title: string, message?: string, buttons?: AlertButton[], { cancelable = false } = {}) =>
  Alert.alert(title, message, buttons, { cancelable });

/** The phone shows its alerts by itself. */
export const AlertHost = () => null;
