import { notBuilt } from '#/core/navigation/routes';
import type { Screen } from '#/core/navigation/types';
import { routes as webPage } from '#/core/web-page/routes';
import type { HoursFormParams } from '#/engagement/hours/HoursForm';

import type { PrintParams } from './PagePrintScreen';

/** The home of a private doctor: a home of its own beside the outlets'. */
export const routes = {
  screenDashboardDokter: () => require('./DoctorHomeTabs').DoctorHomeTabs,
  menuRegistrasiPasienDokterPribadi: notBuilt,
  menuPilihPasienRegistrasiDokterPribadi: notBuilt,
  menuTambahPasienRegistrasiDokterPribadi: notBuilt,
  screenLaporanKunjungan: webPage.screenWebView,
  screenLaporanRekammedis: webPage.screenWebView,
  screenLaporanPembayaran: webPage.screenWebView,
  screenJadwalDokter: () => require('./hours/PracticeHours').DoctorScheduleList,
  screenFormJadwalDokter: (): Screen<HoursFormParams> => require('./hours/PracticeHours').DoctorScheduleForm,
  screenCetak: (): Screen<PrintParams> => require('./PagePrintScreen').PagePrintScreen,
  ...webPage,
};
