import { Vibration } from 'react-native';

export const vibrate = (milliseconds = 250) => Vibration.vibrate(milliseconds);
