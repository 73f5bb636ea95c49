import type { Screen } from '#/core/navigation/types';
import { routes as webPage } from '#/core/web-page/routes';
import type { HoursFormParams } from '#/engagement/hours/HoursForm';

import type { PrintParams } from './PagePrintScreen';
import type { PatientFormParams } from './patients/PatientForm';
import type { PickerParams } from './patients/PatientPicker';
import type { RegistrationParams } from './visit/RegistrationScreen';

/** The home of a private doctor: a home of its own beside the outlets'. */
export const routes = {
  screenDashboardDokter: () => require('./DoctorHomeTabs').DoctorHomeTabs,
  menuRegistrasiPasienDokterPribadi: (): Screen<RegistrationParams> => require('./visit/RegistrationScreen').RegistrationScreen,
  menuPilihPasienRegistrasiDokterPribadi: (): Screen<PickerParams> => require('./patients/PatientPicker').PatientPicker,
  menuTambahPasienRegistrasiDokterPribadi: (): Screen<PatientFormParams> => require('./patients/PatientForm').PatientForm,
  screenLaporanKunjungan: webPage.screenWebView,
  screenLaporanRekammedis: webPage.screenWebView,
  screenLaporanPembayaran: webPage.screenWebView,
  screenJadwalDokter: () => require('./hours/PracticeHours').DoctorScheduleList,
  screenFormJadwalDokter: (): Screen<HoursFormParams> => require('./hours/PracticeHours').DoctorScheduleForm,
  screenCetak: (): Screen<PrintParams> => require('./PagePrintScreen').PagePrintScreen,
  ...webPage,
};
