export const routes = {
  menuTransPenjualanObat: () => require('./SaleScreen').SaleScreen,
  menuSearchObatBarcodeKode: () => require('./search/QuickAddScreen').QuickAddScreen,
  screenPenolakanPbat: () => require('./search/RefusalScreen').RefusalScreen,
  menuSearchObat: () => require('./search/SearchScreen').SearchScreen,
  menuDetailObat: () => require('./editor/ItemEditorScreen').ItemEditorScreen,
};
