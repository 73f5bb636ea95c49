import { notBuilt } from '#/core/navigation/routes';
import type { Screen } from '#/core/navigation/types';
import { routes as webPage } from '#/core/web-page/routes';
import { routes as engagement } from '#/engagement/routes';

import type { BookingParams, WaybillParams } from './tracking/screens';

const TransPasienStatus = (): Screen<{ pjnofaktur: string }> => require('./OrderStatusHistory').OrderStatusHistory;
export const menuLacakPengiriman = (): Screen<WaybillParams> => require('./tracking/screens').WaybillTrackingScreen;
export const menuLacakPengirimanBiteship = (): Screen<BookingParams> => require('./tracking/screens').BookingTrackingScreen;

export const routes = {
  menuTransPas: {
    menuTransPasien: notBuilt,
    menuTransPasienDetail: notBuilt,
    TransPasienStatus,
    menuLacakPengirimanBiteship,
    menuLacakPengirimanWebView: webPage.screenWebView,
    menuLacakPengiriman,
    menuKomplainLihat: notBuilt,
    menuDetailHomeCare: notBuilt,
    menuUploadBuktiSorvani: notBuilt,
  },
  menuAntar: {
    menuAntarList: notBuilt,
    menuAntarDetail: notBuilt,
    menuChatDetail: engagement.menuChatDetail,
    menuLacakPengiriman,
  },
  menuAntarSimpan: notBuilt,
  menuHomeCare: { jadwalHomeCare: notBuilt, detailJadwalHomeCare: notBuilt, tambahUbahJadwalHomeCare: notBuilt, listLayanan: notBuilt },
  TransPasienStatus,
};
