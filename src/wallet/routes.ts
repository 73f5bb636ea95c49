import { notBuilt } from '#/core/navigation/routes';

export const routes = {
  menuDompiRiwayat: {
    menuDompiRiwayat: notBuilt,
    menuDompiPenarikan: notBuilt,
    menuDompiPilihBank: notBuilt,
    menuDompiKonfirmasi: notBuilt,
    menuDompiVerif: notBuilt,
    menuDompiRincian: notBuilt,
  },
  menuTikroRiwayat: notBuilt,
  menuBank: { menuBankIndex: notBuilt, menuBankForm: notBuilt, menuBankOtp: notBuilt },
};
