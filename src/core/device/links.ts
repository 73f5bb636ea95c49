import { ActivityAction, startActivityAsync } from 'expo-intent-launcher';
import { Linking } from 'react-native';

/** Opens an address outside the app; fails when nothing on the phone opens it. */
export const openLink = async (address: string): Promise<void> => {
  await Linking.openURL(address);
};

/** Where the user pairs a printer. */
export const openBluetoothSettings = async (): Promise<void> => {
  await startActivityAsync(ActivityAction.BLUETOOTH_SETTINGS);
};

/** The app's own page in the phone's settings, where permissions are granted. */
export const openAppSettings = () => Linking.openSettings();

let errands = 0;
/** Sends the user to the camera or to his pictures. Bringing the app to the front would end that. */
export async function errand<T>(go: () => Promise<T>): Promise<T> {
  errands += 1;
  try {
    return await go();
  } finally {
    errands -= 1;
  }
}

/** Shows the app again when the user is elsewhere on the phone. */
export function bringToFront(): void {
  if (!errands) Linking.openURL('kora://ravikamobileapp').catch((error: Error) => console.log('bring to front:', error.message));
}
