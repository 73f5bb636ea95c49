import { notBuilt } from '#/core/navigation/routes';
import { menuLacakPengiriman, menuLacakPengirimanBiteship } from '#/online-store/routes';

const menuChatPesananPbf = notBuilt;

export const routes = {
  menuLaporanPesananPbf: {
    menuLaporanPesananPbf: notBuilt,
    menuLaporanPesananDetailPbf: notBuilt,
    menuLacakPengirimanPbfBiteship: menuLacakPengirimanBiteship,
    menuChatPesananPbf,
    menuVerifikasiOTPPbf: notBuilt,
  },
  menuChatPesananPbf,
  menuAntarPBF: { menuAntarListPBF: notBuilt, menuAntarDetailPBF: notBuilt, menuLacakPengiriman },
  TransStatusPBF: notBuilt,
  TransPasienStatusPBF: notBuilt,
  PesanObatOnlinePbf: notBuilt,
};
