export const routes = {
  menuTransPenjualanObatbatchV2BayarCepat: () => require('./QuickPaymentScreen').QuickPaymentScreen,
  menuTransPenjualanObatbatchV2BayarDetail: () => require('./detail/PaymentDetailScreen').PaymentDetailScreen,
  menuTransPenjObatbatchV2Preview: () => require('./ReceiptPreviewScreen').ReceiptPreviewScreen,
  menuTransPenjObatbatchV2Cetak: () => require('./ReceiptPrintScreen').ReceiptPrintScreen,
  menuGantishift: () => require('./shift/ShiftScreen').ShiftScreen,
  menuTransPenjualanDetailPasien: () => require('#/customers/pickers').CustomerPicker,
  menuTransPenjualanDetailDokter: () => require('#/customers/pickers').DoctorPicker,
  menuTransPenjualanDetailTambahPasien: () => require('#/customers/CustomerForm').CustomerForm,
  menuTransPenjualanDetailTambahDokter: () => require('#/customers/DoctorForm').DoctorForm,
};
