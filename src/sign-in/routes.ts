import type { Routes } from '#/core/navigation/types';

const Register = () => require('./register/DokRegisterScreen').DokRegisterScreen;

export const routes: Routes = {
  AuthLoading: () => require('./AuthScreen').AuthScreen,
  roleScreen: () => require('./RoleScreen').RoleScreen,
  loginScreen: () => require('./LoginScreen').LoginScreen,
  forgotpasswordScreen: () => require('./ForgotPasswordScreen').ForgotPasswordScreen,
  registerDokterPribadiScreen: Register,
  menuRegisterDokterPribadi: Register,
  menuManageUser: () => require('./users/ManageUserScreen').ManageUserScreen,
};
