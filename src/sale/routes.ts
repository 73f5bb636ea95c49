export const routes = {
  menuTransPenjualanDetailPasien: () => require('./customer').SaleCustomer,
  menuTransPenjualanDetailDokter: () => require('./customer').SaleDoctor,
  menuTransPenjualanDetailTambahPasien: () => require('./customer').NewSaleCustomer,
  menuTransPenjualanDetailTambahDokter: () => require('./customer').NewSaleDoctor,
  menuSearchObatBarcodeKode: () => require('./search/QuickAddScreen').QuickAddScreen,
  screenPenolakanPbat: () => require('./search/RefusalScreen').RefusalScreen,
  menuSearchObat: () => require('./search/SearchScreen').SearchScreen,
  menuDetailObat: () => require('./editor/ItemEditorScreen').ItemEditorScreen,
};
