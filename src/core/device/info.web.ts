import Constants from 'expo-constants';

export { appVersion, isLandscape, isTablet } from './screen';

export const buildNumber = String(Constants.expoConfig?.android?.versionCode ?? '');

/** Each browser profile is a device of its own. */
export const uniqueId = () => {
  const kept = localStorage.getItem('device-id');
  if (kept) return kept;
  const id = Array.from(crypto.getRandomValues(new Uint8Array(8)), (byte) => byte.toString(16).padStart(2, '0')).join('');
  localStorage.setItem('device-id', id);
  return id;
};

export const model = 'Browser';
export const maker = '';
export const systemVersion = '';
export const processors: string[] = [];

/** A page can't learn its own address. */
export const ipAddress = async () => '127.0.0.1';
