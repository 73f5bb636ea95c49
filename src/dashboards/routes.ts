import type { Routes } from '#/core/navigation/types';

export const routes: Routes = {
  screenDashboard: () => require('./DashboardScreen').DashboardScreen,
};

/** The private doctors' home has the name of an outlet's screen. */
export const doctorHome: Routes = {
  screenDashboardDokter: () => require('./account/DoctorHome').DoctorHome,
};
