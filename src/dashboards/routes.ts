import type { Routes } from '#/core/navigation/types';

export const routes: Routes = {
  screenDashboard: () => require('./DashboardScreen').DashboardScreen,
};
