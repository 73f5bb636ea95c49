import type { Routes } from '#/core/navigation/types';

export const routes: Routes = {
  AuthLoading: () => require('./AuthScreen').AuthScreen,
  roleScreen: () => require('./RoleScreen').RoleScreen,
  loginScreen: () => require('./LoginScreen').LoginScreen,
  menuManageUser: () => require('./users/ManageUserScreen').ManageUserScreen,
};
