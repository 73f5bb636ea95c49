import type { HomeTab } from '#/core/navigation/TabHome';

/** The tabs of a private doctor's home. */
export const doctorTabs: HomeTab[] = [
  {
    route: 'dashboardDokterHome0',
    label: 'Home',
    icon: 'home',
    page: () => require('../dashboards/DoctorDashboards').DashboardAkunHomeScreen,
  },
  {
    route: 'dashboardDokterPendapatan1',
    label: 'Pendapatan',
    icon: 'coins',
    page: () => require('../dashboards/DoctorDashboards').DashboardPendapatanScreen,
  },
  { route: 'dashboardDokterAkun2', label: 'Akun', icon: 'user-md', page: () => require('../account/DoctorAccountTab').DoctorAccountTab },
];
