import { startActivityAsync } from 'expo-intent-launcher';
import { hasServicesEnabledAsync } from 'expo-location';
import { Platform } from 'react-native';
import bluetooth from 'react-native-bluetooth-classic';

import { requestBluetoothPermission, requestLocationPermission } from '#/core/device/permissions';
import type { Printer } from '#/core/printing/printer';
import { inTime } from '#/core/server/inTime';

export const isBluetoothOn = () => bluetooth.isBluetoothEnabled();

const allowed = async () => {
  if (!(await requestBluetoothPermission())) throw new Error('Izin Bluetooth belum diberikan');
};

/** The package says in English why it can't. */
const silent = (error: Error): never => {
  console.log('printer:', error.message);
  throw new Error('Perangkat tidak menjawab');
};

const named = (devices: Printer[]): Printer[] => devices.map(({ name, address }) => ({ name, address }));

/** Answers the devices that the phone is paired with. */
export async function switchBluetoothOn(): Promise<Printer[]> {
  await allowed();
  if (!(await bluetooth.requestBluetoothEnabled())) throw new Error('Bluetooth belum aktif');
  return named(await bluetooth.getBondedDevices());
}

/** No app may switch it off by itself: the system asks the user. */
export async function switchBluetoothOff(): Promise<void> {
  await allowed();
  await startActivityAsync('android.bluetooth.adapter.action.REQUEST_DISABLE');
  if (await isBluetoothOn()) throw new Error('Bluetooth masih aktif');
}

/** Devices nearby that the phone isn't paired with. */
export async function scanPrinters(): Promise<Printer[]> {
  await allowed();
  // up to Android 11 the phone doesn't search without the location, and the package would wait for good
  if (Number(Platform.Version) < 31 && !((await requestLocationPermission()) && (await hasServicesEnabledAsync())))
    throw new Error('Nyalakan lokasi, lalu coba lagi');
  // a search takes 12 seconds; it ends without a word when the user leaves the app
  return named(await inTime(bluetooth.startDiscovery(), 20_000).catch(silent));
}

/** Answers what the printer calls itself. */
export async function connectPrinter(address: string): Promise<string> {
  await allowed();
  // a search that goes on makes connections fail
  await bluetooth.cancelDiscovery().catch(() => false);
  return (await bluetooth.connectToDevice(address).catch(silent)).name;
}

export async function sendToPrinter(address: string, bytes: Uint8Array): Promise<void> {
  try {
    await bluetooth.writeToDevice(address, Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''), 'latin1');
  } catch (error) {
    // a broken connection would be taken for a living one the next time
    await bluetooth.disconnectFromDevice(address).catch(() => {});
    silent(error as Error);
  }
}
