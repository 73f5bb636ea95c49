import type { Screen } from '#/core/navigation/types';

import type { FollowerParams } from './followers/FollowerList';

export const routes = {
  screenDashboard: () => require('./DashboardScreen').DashboardScreen,
  menuFollower: (): Screen<FollowerParams> => require('./followers/FollowerList').FollowerList,
};
