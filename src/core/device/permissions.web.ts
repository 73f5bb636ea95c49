/** A browser asks by itself, at the moment a page uses the camera or the position. */
const granted = async () => true;

export const requestCameraPermission = granted;
export const requestStoragePermission = granted;
export const requestPicturePermissions = granted;
export const requestFilePermission = granted;
export const requestLocationPermission = granted;
export const requestBluetoothPermission = granted;
export const requestStartPermissions = granted;
