import { systemAlert } from './alert';

/** Opens an address in a tab of its own. A script is not an address. */
export const openLink = async (address: string): Promise<void> => {
  if (new URL(address).protocol === 'javascript:') throw new Error('not an address');
  window.open(address, '_blank', 'noopener');
};

const shown = (what: string) => async () => systemAlert('', what);

export const openBluetoothSettings = shown('Di ponsel, pengaturan Bluetooth terbuka di sini.');
export const openAppSettings = shown('Di ponsel, pengaturan aplikasi terbuka di sini.');

export const errand = <T>(go: () => Promise<T>): Promise<T> => go();
export const bringToFront = () => window.focus();
