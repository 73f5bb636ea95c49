import type { Screen } from '#/core/navigation/types';
import { menuLacakPengiriman, menuLacakPengirimanBiteship } from '#/online-store/routes';

import type { OrderChatParams } from './chat/orderChat';
import type { DeliveryParams } from './delivery/DeliveryDetailScreen';
import type { HistoryParams } from './histories';
import type { OrderDetailParams } from './order/TransPasienDetailPbf';
import type { VerificationParams } from './TransVerifOTPPbf';

const menuChatPesananPbf = (): Screen<OrderChatParams> => require('./chat/ChatPesananPbf').ChatPesananPbf;

export const routes = {
  menuLaporanPesananPbf: {
    menuLaporanPesananPbf: () => require('./order/PbfOrderReportScreen').PbfOrderReportScreen,
    menuLaporanPesananDetailPbf: (): Screen<OrderDetailParams> => require('./order/TransPasienDetailPbf').TransPasienDetailPbf,
    menuLacakPengirimanPbfBiteship: menuLacakPengirimanBiteship,
    menuChatPesananPbf,
    menuVerifikasiOTPPbf: (): Screen<VerificationParams> => require('./TransVerifOTPPbf').TransVerifOTPPbf,
  },
  menuChatPesananPbf,
  menuAntarPBF: {
    menuAntarListPBF: () => require('./delivery/PbfDeliveryListScreen').PbfDeliveryListScreen,
    menuAntarDetailPBF: (): Screen<DeliveryParams> => require('./delivery/DeliveryDetailScreen').DeliveryDetailScreen,
    menuLacakPengiriman,
  },
  TransStatusPBF: (): Screen<HistoryParams> => require('./histories').StatusPesananPbf,
  TransPasienStatusPBF: (): Screen<HistoryParams> => require('./histories').DeliveryHistoryScreen,
  PesanObatOnlinePbf: () => require('./PromoScreen').PromoScreen,
};
