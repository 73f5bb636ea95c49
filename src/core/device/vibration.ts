import { Vibration } from 'react-native';

export const vibrate = (milliseconds = 250) => Vibration.vibrate(milliseconds);

/** Vibrates in a slow beat until it is stopped. */
export const startVibration = () => Vibration.vibrate([500, 1000, 1500], true);
export const stopVibration = () => Vibration.cancel();
