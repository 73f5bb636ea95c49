import { NavigationContainer } from '@react-navigation/native';
import type { ComponentType } from 'react';

import { navigation } from '#/core/navigation/container';
import { stackOf } from '#/core/navigation/stackOf';
import type { ScreenProps } from '#/core/navigation/types';
import { SessionWatcher } from '#/sign-in/SessionWatcher';

import { HomeRoutes } from './HomeRoutes';
import { screens } from './screens';

const rootRoutes = ['AuthLoading', 'roleScreen', 'loginScreen', 'registerDokterPribadiScreen', 'forgotpasswordScreen', 'Home', 'HomeDokter'];

const Home: ComponentType<ScreenProps> = () => (
  <SessionWatcher>
    <HomeRoutes />
  </SessionWatcher>
);

const Root = stackOf(rootRoutes, { ...screens, Home: () => Home });

const logRoute = () => console.log(navigation.getCurrentRoute()?.name);

export const RootNavigator = () => (
  <NavigationContainer ref={navigation} documentTitle={{ enabled: false }} onStateChange={logRoute}>
    <Root />
  </NavigationContainer>
);
