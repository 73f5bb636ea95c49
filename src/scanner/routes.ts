import type { Screen } from '#/core/navigation/types';

import type { ScannerParams } from './ScannerScreen';

export const scanner = (): Screen<ScannerParams> => require('./ScannerScreen').ScannerScreen;

export const routes = {
  menuScanBarcode: scanner,
  BarcodePenjualanbatch: scanner,
  BarcodePenjualanbatchV2: scanner,
};
