import { notBuilt } from '#/core/navigation/routes';

const menuChatDetail = () => require('./chat/ChatDetailScreen').ChatDetailScreen;

export const routes = {
  menuChat: { menuChatList: notBuilt, menuChatDetail },
  menuChatDetail,
  menuDiskusiProduk: { menuDiskusiProduk: notBuilt, menuDiskusiProdukDetail: notBuilt },
  menuUlasan: { menuUlasanProduk: notBuilt, menuUlasanProdukBalas: notBuilt },
  menuStatus: { menuListStatus: notBuilt, menuAddStatus: notBuilt, menuUpdateStatus: notBuilt },
  menuJadwalOperasional: { menuJadwalOperasionalIndex: notBuilt, menuJadwalOperasionalForm: notBuilt },
  menuJadwalLibur: { menuJadwalLiburIndex: notBuilt },
  menuPengaturanNotifikasiOrder: notBuilt,
};
