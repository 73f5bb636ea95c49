import { notBuilt } from '#/core/navigation/routes';
import { routes as webPage } from '#/core/web-page/routes';

/** The home of a private doctor: a home of its own beside the outlets'. */
export const routes = {
  screenDashboardDokter: () => require('#/dashboards/account/DoctorHome').DoctorHome,
  menuRegistrasiPasienDokterPribadi: notBuilt,
  menuPilihPasienRegistrasiDokterPribadi: notBuilt,
  menuTambahPasienRegistrasiDokterPribadi: notBuilt,
  screenLaporanKunjungan: webPage.screenWebView,
  screenLaporanRekammedis: webPage.screenWebView,
  screenLaporanPembayaran: webPage.screenWebView,
  screenCetak: notBuilt,
  ...webPage,
};
