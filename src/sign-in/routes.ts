import type { Routes } from '#/core/navigation/types';

export const routes: Routes = {
  roleScreen: () => require('./RoleScreen').RoleScreen,
  menuManageUser: () => require('./users/ManageUserScreen').ManageUserScreen,
};
