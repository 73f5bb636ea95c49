export type Permission =
  | 'ACCESS_FINE_LOCATION'
  | 'ACCESS_COARSE_LOCATION'
  | 'CAMERA'
  | 'READ_EXTERNAL_STORAGE'
  | 'WRITE_EXTERNAL_STORAGE'
  | 'BLUETOOTH_CONNECT'
  | 'BLUETOOTH_SCAN';

const android12 = 31;
const android13 = 33;

/** Those that this Android release can grant: Bluetooth ones came with 12, storage is never granted from 13 on. */
export const permissionsFor = (sdk: number, wanted: Permission[]): Permission[] =>
  wanted.filter((name) => {
    if (name.startsWith('BLUETOOTH')) return sdk >= android12;
    if (name.endsWith('EXTERNAL_STORAGE')) return sdk < android13;
    return true;
  });
