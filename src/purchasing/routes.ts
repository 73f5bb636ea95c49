import { scanner } from '#/scanner/routes';

export const routes = {
  menuPembelianObat: {
    menuPembelianIndex: () => require('./EntryCartScreen').EntryCartScreen,
    menuPembelianCari: () => require('./find/ItemSearchScreen').ItemSearchScreen,
    menuPembelianKamera: scanner,
    menuPembelianUbah: () => require('./LineEditorScreen').LineEditorScreen,
    menuPembelianDetail: () => require('./InvoiceScreen').InvoiceScreen,
    menuPembelianCariPo: () => require('./find/OrderScreen').OrderScreen,
    menuPembelianCariSupplier: () => require('./find/ChoiceScreen').SupplierScreen,
    menuPembelianCariGudang: () => require('./find/ChoiceScreen').WarehouseScreen,
    menuPembelianTambahSupplier: () => require('./find/NewcomerScreen').NewSupplierScreen,
    menuPembelianTambahGudang: () => require('./find/NewcomerScreen').NewWarehouseScreen,
    menuPembelianCariPending: () => require('./find/StoredScreens').PendingScreen,
  },
  menuVerifikasiPembelian: {
    menuVerifikasiPembelianIndex: () => require('./verification/VerificationCartScreen').VerificationCartScreen,
    menuVerifikasiPembelianCari: () => require('./find/StoredScreens').WaitingScreen,
    menuVerifikasiPembelianDetail: () => require('./verification/VerifiedInvoiceScreen').VerifiedInvoiceScreen,
  },
};
