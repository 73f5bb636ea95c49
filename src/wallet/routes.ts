export const routes = {
  menuDompiRiwayat: {
    menuDompiRiwayat: () => require('./DompiScreen').DompiScreen,
    menuDompiPenarikan: () => require('./payout/AmountScreen').AmountScreen,
    menuDompiPilihBank: () => require('./payout/ChooseAccountScreen').ChooseAccountScreen,
    menuDompiKonfirmasi: () => require('./payout/ConfirmScreen').ConfirmScreen,
    menuDompiVerif: () => require('./payout/CodeScreen').CodeScreen,
    menuDompiRincian: () => require('./payout/ReceiptScreen').ReceiptScreen,
  },
  menuTikroRiwayat: () => require('./TikroScreen').TikroScreen,
  menuBank: {
    menuBankIndex: () => require('./bank/AccountsScreen').AccountsScreen,
    menuBankForm: () => require('./bank/AccountForm').AccountForm,
    menuBankOtp: () => require('./bank/CodeScreen').CodeScreen,
  },
};
