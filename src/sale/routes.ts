import type { Routes } from '#/core/navigation/types';

export const routes: Routes = {
  menuTransPenjualanObat: () => require('./SaleScreen').SaleScreen,
  menuSearchObatBarcodeKode: () => require('./search/QuickAddScreen').QuickAddScreen,
  screenPenolakanPbat: () => require('./search/RefusalScreen').RefusalScreen,
  menuSearchObat: () => require('./search/SearchScreen').SearchScreen,
  menuDetailObat: () => require('./editor/ItemEditorScreen').ItemEditorScreen,
};
