import { notBuilt } from '#/core/navigation/routes';

export const routes = {
  screenDashboard: () => require('./DashboardScreen').DashboardScreen,
  menuFollower: notBuilt,
};
