import { notBuilt } from '#/core/navigation/routes';
import { routes as webPage } from '#/core/web-page/routes';
import { routes as engagement } from '#/engagement/routes';

const TransPasienStatus = notBuilt;
export const menuLacakPengiriman = notBuilt;
export const menuLacakPengirimanBiteship = notBuilt;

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
