import { Camera, CameraView } from 'expo-camera';
import reader from 'zxing-wasm/reader/zxing_reader.wasm';

import type { CameraState } from './camera';

const overrides = { locateFile: () => reader };

/** Most browsers can't read codes by themselves. What reads them would come from an outside address if it weren't told ours. */
async function loadReader(): Promise<void> {
  if ('BarcodeDetector' in globalThis) return;
  const { prepareZXingModule, purgeZXingModule } = await import('barcode-detector');
  await prepareZXingModule({ overrides, fireImmediately: true }).catch((error: Error) => {
    purgeZXingModule();
    throw error;
  });
}

export async function openCodeCamera(): Promise<CameraState> {
  if (!(await CameraView.isAvailableAsync())) return 'none';
  const { granted } = await Camera.requestCameraPermissionsAsync();
  if (!granted) return 'refused';
  await loadReader();
  return 'open';
}
