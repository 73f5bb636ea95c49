import { ActivityAction, startActivityAsync } from 'expo-intent-launcher';
import { Linking, Platform } from 'react-native';

/** Opens an address outside the app; fails when nothing on the phone opens it. */
export const openLink = async (address: string): Promise<void> => {
  await Linking.openURL(address);
};

/** Where the user pairs a printer. */
export const openBluetoothSettings = async (): Promise<void> => {
  await errand(() => startActivityAsync(ActivityAction.BLUETOOTH_SETTINGS));
};

/** The app's own page in the phone's settings, where permissions are granted. */
export const openAppSettings = () => Linking.openSettings();

let errands = 0;
/** Sends the user to something that opens above the app, as the camera does. Bringing the app to the front would end that. */
export async function errand<T>(go: () => Promise<T>): Promise<T> {
  errands += 1;
  try {
    return await go();
  } finally {
    errands -= 1;
  }
}

/**
 * Shows the app again when the user is elsewhere on the phone. Android 10 and later don't allow that: all they would do is end what
 * is open above the app, such as a page's own file picker or a question for a permission.
 */
export function bringToFront(): void {
  if (errands || Number(Platform.Version) >= 29) return;
  Linking.openURL('kora://ravikamobileapp').catch((error: Error) => console.log('bring to front:', error.message));
}
