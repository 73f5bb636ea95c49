import type { Routes } from '#/core/navigation/types';

export const routes: Routes = {
  menuTransPenjObatbatchV2Preview: () => require('./ReceiptPreviewScreen').ReceiptPreviewScreen,
  menuTransPenjObatbatchV2Cetak: () => require('./ReceiptPrintScreen').ReceiptPrintScreen,
};
