export const routes = {
  menuOrderTrainer: () => require('./OrderForm').OrderForm,
  menuPilihLokasi: () => require('./LocationScreen').LocationScreen,
  menuListTrainer: () => require('./TrainerListScreen').TrainerListScreen,
  menuRincianOrderKolvan: () => require('./SummaryScreen').SummaryScreen,
  menuLapOrderTrainer: () => require('./ReportScreen').ReportScreen,
  menuLapOrderDetailTrainer: () => require('./detail/DetailScreen').DetailScreen,
  menuRiwayatStatusOrderTrainer: () => require('./HistoryScreen').HistoryScreen,
  ChatOrder: () => require('./ChatScreen').ChatScreen,
  menuPembayaranTrainer: () => require('./pay/PaymentScreen').PaymentScreen,
  menuKonfirmasiPembayaranTrainer: () => require('./pay/CheckoutScreen').CheckoutScreen,
  menuEwalletWebview: () => require('./pay/ProviderScreen').ProviderScreen,
};
