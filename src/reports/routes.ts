import type { Routes } from '#/core/navigation/types';

export const routes: Routes = {
  menuLapPembelian: () => require('./pharmacy/PembelianScreen').PembelianScreen,
  menuLapHutang: () => require('./pharmacy/HutangScreen').HutangScreen,
  menuLapObatExpired: () => require('./pharmacy/ExpiredScreen').ExpiredScreen,
  menuLapstokHabisPbf: () => require('./wholesaler/StokHabisScreen').StokHabisScreen,
  menuKllapkunjunganpasien: () => require('./clinic/KunjunganScreen').KunjunganScreen,
  menuObatTerlaris: () => require('./pharmacy/TerlarisScreen').TerlarisScreen,
  menuLapKeuanganLabaRugi: () => require('./pharmacy/LabaRugiScreen').LabaRugiScreen,
};
