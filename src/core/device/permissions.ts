import { PermissionsAndroid, Platform, type Rationale } from 'react-native';

import { type Permission, permissionsFor } from './permissionTable';

const names = (wanted: Permission[]) => wanted.map((name) => PermissionsAndroid.PERMISSIONS[name]);

/** Asks for all of them at once. True when every one is granted, also those that this Android release doesn't know. Fails when nobody could be asked. */
async function request(wanted: Permission[]): Promise<boolean> {
  const answers = await PermissionsAndroid.requestMultiple(names(permissionsFor(Number(Platform.Version), wanted)));
  const { ACCESS_FINE_LOCATION: exact, ACCESS_COARSE_LOCATION: near } = PermissionsAndroid.PERMISSIONS;
  // who gives his place away only roughly has given it
  return Object.entries(answers).every(([name, answer]) => answer === 'granted' || (name === exact && answers[near] === 'granted'));
}

const ask = (...wanted: Permission[]) => request(wanted).catch(() => false);

const pictures: Permission[] = ['CAMERA', 'READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE'];

export const requestCameraPermission = () => ask('CAMERA', 'WRITE_EXTERNAL_STORAGE');
export const requestStoragePermission = () => ask('READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE');
export const requestPicturePermissions = () => ask(...pictures);
export const requestLocationPermission = () => ask('ACCESS_FINE_LOCATION', 'ACCESS_COARSE_LOCATION');
export const requestBluetoothPermission = () => ask('BLUETOOTH_CONNECT', 'BLUETOOTH_SCAN');

/** May files be read or written? Who refused before reads why it is asked again. */
export async function requestFilePermission(act: 'READ' | 'WRITE', why: Rationale): Promise<boolean> {
  const [needed] = names(permissionsFor(Number(Platform.Version), [`${act}_EXTERNAL_STORAGE`]));
  return !needed || (await PermissionsAndroid.request(needed, why).catch(() => 'denied')) === 'granted';
}

/** What the app asks for before anyone signs in; fails when it could not ask. */
export const requestStartPermissions = () =>
  request(['ACCESS_FINE_LOCATION', 'ACCESS_COARSE_LOCATION', ...pictures, 'BLUETOOTH_CONNECT', 'BLUETOOTH_SCAN']);
