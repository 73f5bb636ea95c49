const Register = () => require('./register/DokRegisterScreen').DokRegisterScreen;

/** Open to whoever isn't signed in. */
export const signInRoutes = {
  AuthLoading: () => require('./AuthScreen').AuthScreen,
  roleScreen: () => require('./RoleScreen').RoleScreen,
  loginScreen: () => require('./LoginScreen').LoginScreen,
  registerDokterPribadiScreen: Register,
  forgotpasswordScreen: () => require('./ForgotPasswordScreen').ForgotPasswordScreen,
};

export const routes = {
  menuRegisterDokterPribadi: Register,
  menuManageUser: () => require('./users/ManageUserScreen').ManageUserScreen,
};
