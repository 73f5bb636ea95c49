import { notBuilt } from '#/core/navigation/routes';

export const routes = {
  menuOrderTrainer: notBuilt,
  menuPilihLokasi: notBuilt,
  menuListTrainer: notBuilt,
  menuRincianOrderKolvan: notBuilt,
  menuLapOrderTrainer: notBuilt,
  menuLapOrderDetailTrainer: notBuilt,
  menuRiwayatStatusOrderTrainer: notBuilt,
  ChatOrder: notBuilt,
  menuPembayaranTrainer: notBuilt,
  menuKonfirmasiPembayaranTrainer: notBuilt,
  menuEwalletWebview: notBuilt,
};
