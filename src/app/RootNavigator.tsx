import { NavigationContainer } from '@react-navigation/native';

import { navigation } from '#/core/navigation/container';
import { stackOf } from '#/core/navigation/stackOf';
import { SessionWatcher } from '#/sign-in/SessionWatcher';

import { HomeDokterRoutes } from './HomeDokterRoutes';
import { HomeRoutes } from './HomeRoutes';
import { screens } from './screens';

const rootRoutes = ['AuthLoading', 'roleScreen', 'loginScreen', 'registerDokterPribadiScreen', 'forgotpasswordScreen', 'Home', 'HomeDokter'];

const Home = () => (
  <SessionWatcher>
    <HomeRoutes />
  </SessionWatcher>
);

const HomeDokter = () => (
  <SessionWatcher>
    <HomeDokterRoutes />
  </SessionWatcher>
);

const Root = stackOf(rootRoutes, { ...screens, Home: () => Home, HomeDokter: () => HomeDokter });

const logRoute = () => console.log(navigation.getCurrentRoute()?.name);

export const RootNavigator = () => (
  <NavigationContainer ref={navigation} documentTitle={{ enabled: false }} onStateChange={logRoute}>
    <Root />
  </NavigationContainer>
);
