import type { Screen } from '#/core/navigation/types';

import type { PatientChatParams } from './chat/ChatDetailScreen';
import type { DiscussionParams } from './discussions/DiscussionScreen';
import type { HoursFormParams } from './hours/HoursForm';
import type { PostFormParams } from './posts/PostFormScreen';
import type { ReviewAnswerParams } from './reviews/ReviewAnswerScreen';

const menuChatDetail = (): Screen<PatientChatParams> => require('./chat/ChatDetailScreen').ChatDetailScreen;
const menuAddStatus = (): Screen<PostFormParams> => require('./posts/PostFormScreen').PostFormScreen;

export const routes = {
  menuChat: { menuChatList: () => require('./chat/ChatListScreen').ChatListScreen, menuChatDetail },
  menuChatDetail,
  menuDiskusiProduk: {
    menuDiskusiProduk: () => require('./discussions/DiscussionsScreen').DiscussionsScreen,
    menuDiskusiProdukDetail: (): Screen<DiscussionParams> => require('./discussions/DiscussionScreen').DiscussionScreen,
  },
  menuUlasan: {
    menuUlasanProduk: () => require('./reviews/ReviewsScreen').ReviewsScreen,
    menuUlasanProdukBalas: (): Screen<ReviewAnswerParams> => require('./reviews/ReviewAnswerScreen').ReviewAnswerScreen,
  },
  menuStatus: { menuListStatus: () => require('./posts/PostsScreen').PostsScreen, menuAddStatus, menuUpdateStatus: menuAddStatus },
  menuJadwalOperasional: {
    menuJadwalOperasionalIndex: () => require('./hours/OpeningHoursScreen').OpeningHoursScreen,
    menuJadwalOperasionalForm: (): Screen<HoursFormParams> => require('./hours/OpeningHoursScreen').OpeningHoursForm,
  },
  menuJadwalLibur: { menuJadwalLiburIndex: () => require('./holidays/HolidaysScreen').HolidaysScreen },
};
