export const routes = {
  menuOrderTrainer: () => require('./booking/OrderForm').OrderForm,
  menuPilihLokasi: () => require('./booking/LocationScreen').LocationScreen,
  menuListTrainer: () => require('./booking/TrainerListScreen').TrainerListScreen,
  menuRincianOrderKolvan: () => require('./booking/SummaryScreen').SummaryScreen,
  menuLapOrderTrainer: () => require('./ReportScreen').ReportScreen,
  menuLapOrderDetailTrainer: () => require('./detail/DetailScreen').DetailScreen,
  menuRiwayatStatusOrderTrainer: () => require('./HistoryScreen').HistoryScreen,
  ChatOrder: () => require('./ChatScreen').ChatScreen,
  menuPembayaranTrainer: () => require('./pay/PaymentScreen').PaymentScreen,
  menuKonfirmasiPembayaranTrainer: () => require('./pay/CheckoutScreen').CheckoutScreen,
  menuEwalletWebview: () => require('./pay/ProviderScreen').ProviderScreen,
};
