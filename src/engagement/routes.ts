import { notBuilt } from '#/core/navigation/routes';
import type { Screen } from '#/core/navigation/types';

import type { PatientChatParams } from './chat/ChatDetailScreen';
import type { HoursFormParams } from './hours/HoursForm';

const menuChatDetail = (): Screen<PatientChatParams> => require('./chat/ChatDetailScreen').ChatDetailScreen;

export const routes = {
  menuChat: { menuChatList: () => require('./chat/ChatListScreen').ChatListScreen, menuChatDetail },
  menuChatDetail,
  menuDiskusiProduk: { menuDiskusiProduk: notBuilt, menuDiskusiProdukDetail: notBuilt },
  menuUlasan: { menuUlasanProduk: notBuilt, menuUlasanProdukBalas: notBuilt },
  menuStatus: { menuListStatus: notBuilt, menuAddStatus: notBuilt, menuUpdateStatus: notBuilt },
  menuJadwalOperasional: {
    menuJadwalOperasionalIndex: () => require('./hours/OpeningHoursScreen').OpeningHoursScreen,
    menuJadwalOperasionalForm: (): Screen<HoursFormParams> => require('./hours/OpeningHoursScreen').OpeningHoursForm,
  },
  menuJadwalLibur: { menuJadwalLiburIndex: () => require('./holidays/HolidaysScreen').HolidaysScreen },
  menuPengaturanNotifikasiOrder: notBuilt,
};
