import { scanner } from '#/scanner/routes';

export const routes = {
  menuPembelianObat: {
    menuPembelianIndex: () => require('./EntryCartScreen').EntryCartScreen,
    menuPembelianCari: () => require('./ItemSearchScreen').ItemSearchScreen,
    menuPembelianKamera: scanner,
    menuPembelianUbah: () => require('./LineEditorScreen').LineEditorScreen,
    menuPembelianDetail: () => require('./InvoiceScreen').InvoiceScreen,
    menuPembelianCariPo: () => require('./OrderScreen').OrderScreen,
    menuPembelianCariSupplier: () => require('./ChoiceScreen').SupplierScreen,
    menuPembelianCariGudang: () => require('./ChoiceScreen').WarehouseScreen,
    menuPembelianTambahSupplier: () => require('./NewcomerScreen').NewSupplierScreen,
    menuPembelianTambahGudang: () => require('./NewcomerScreen').NewWarehouseScreen,
    menuPembelianCariPending: () => require('./StoredScreens').PendingScreen,
  },
  menuVerifikasiPembelian: {
    menuVerifikasiPembelianIndex: () => require('./VerificationCartScreen').VerificationCartScreen,
    menuVerifikasiPembelianCari: () => require('./StoredScreens').WaitingScreen,
    menuVerifikasiPembelianDetail: () => require('./VerifiedInvoiceScreen').VerifiedInvoiceScreen,
  },
};
