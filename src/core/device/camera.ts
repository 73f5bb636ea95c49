import { Camera } from 'expo-camera';

/** `none`: there is no camera. */
export type CameraState = 'open' | 'refused' | 'none';

/** Asks for the camera that reads codes; the user decides the first time. Fails when nobody could be asked. */
export async function openCodeCamera(): Promise<CameraState> {
  const { granted } = await Camera.requestCameraPermissionsAsync();
  return granted ? 'open' : 'refused';
}
