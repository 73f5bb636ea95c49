export const routes = {
  menuTransPenjualanObat: () => require('./TillScreen').TillScreen,
  menuTransPenjualanObatbatchV2BayarCepat: () => require('./QuickPaymentScreen').QuickPaymentScreen,
  menuTransPenjualanObatbatchV2BayarDetail: () => require('./detail/PaymentDetailScreen').PaymentDetailScreen,
  menuTransPenjObatbatchV2Preview: () => require('./ReceiptPreviewScreen').ReceiptPreviewScreen,
  menuTransPenjObatbatchV2Cetak: () => require('./ReceiptPrintScreen').ReceiptPrintScreen,
  menuGantishift: () => require('./shift/ShiftScreen').ShiftScreen,
};
