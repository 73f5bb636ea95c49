import { notBuilt } from '#/core/navigation/routes';
import type { Screen } from '#/core/navigation/types';
import { routes as webPage } from '#/core/web-page/routes';
import { routes as engagement } from '#/engagement/routes';

import type { DeliveryParams } from './courier/DeliveryDetailScreen';
import type { RecipientParams } from './courier/RecipientForm';
import type { OnlineOrdersParams } from './orders/OnlineOrdersScreen';
import type { OrderParams } from './orders/useOrder';
import type { BookingParams, WaybillParams } from './tracking/screens';

const TransPasienStatus = (): Screen<{ pjnofaktur: string }> => require('./OrderStatusHistory').OrderStatusHistory;
export const menuLacakPengiriman = (): Screen<WaybillParams> => require('./tracking/screens').WaybillTrackingScreen;
export const menuLacakPengirimanBiteship = (): Screen<BookingParams> => require('./tracking/screens').BookingTrackingScreen;

export const routes = {
  menuTransPas: {
    menuTransPasien: (): Screen<OnlineOrdersParams> => require('./orders/OnlineOrdersScreen').OnlineOrdersScreen,
    menuTransPasienDetail: (): Screen<OrderParams> => require('./orders/OrderDetailScreen').OrderDetailScreen,
    TransPasienStatus,
    menuLacakPengirimanBiteship,
    menuLacakPengirimanWebView: webPage.screenWebView,
    menuLacakPengiriman,
    menuKomplainLihat: notBuilt,
    menuDetailHomeCare: notBuilt,
    menuUploadBuktiSorvani: notBuilt,
  },
  menuAntar: {
    menuAntarList: () => require('./courier/DeliveryListScreen').DeliveryListScreen,
    menuAntarDetail: (): Screen<DeliveryParams> => require('./courier/DeliveryDetailScreen').DeliveryDetailScreen,
    menuChatDetail: engagement.menuChatDetail,
    menuLacakPengiriman,
  },
  menuAntarSimpan: (): Screen<RecipientParams> => require('./courier/RecipientForm').RecipientForm,
  menuHomeCare: { jadwalHomeCare: notBuilt, detailJadwalHomeCare: notBuilt, tambahUbahJadwalHomeCare: notBuilt, listLayanan: notBuilt },
  TransPasienStatus,
  menuPengaturanNotifikasiOrder: () => require('./AlertSettingsScreen').AlertSettingsScreen,
};
