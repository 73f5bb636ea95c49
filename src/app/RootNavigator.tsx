import { NavigationContainer } from '@react-navigation/native';
import { type ComponentType, lazy, Suspense } from 'react';

import { navigation } from '#/core/navigation/container';
import { stackOf } from '#/core/navigation/stackOf';
import type { Routes } from '#/core/navigation/types';
import { AuthScreen } from '#/sign-in/AuthScreen';
import { RoleScreen } from '#/sign-in/RoleScreen';

/** The first two screens don't wait for these, which know every feature and ask the servers. */
const later = (name: keyof (typeof import('./afterStart'))['screens']) => {
  const Loaded = lazy(async (): Promise<{ default: ComponentType }> => ({ default: (await import('./afterStart')).screens[name] }));
  const Later = (props: object) => (
    <Suspense>
      <Loaded {...props} />
    </Suspense>
  );
  return () => Later;
};

const screens: Routes = {
  AuthLoading: () => AuthScreen,
  roleScreen: () => RoleScreen,
  loginScreen: later('loginScreen'),
  registerDokterPribadiScreen: later('registerDokterPribadiScreen'),
  forgotpasswordScreen: later('forgotpasswordScreen'),
  Home: later('Home'),
  HomeDokter: later('HomeDokter'),
};

const Root = stackOf(screens);

const logRoute = () => console.log(navigation.getCurrentRoute()?.name);

export const RootNavigator = () => (
  <NavigationContainer ref={navigation} documentTitle={{ enabled: false }} onStateChange={logRoute}>
    <Root />
  </NavigationContainer>
);
