import { NavigationContainer } from '@react-navigation/native';
import { lazy, Suspense } from 'react';

import { navigation } from '#/core/navigation/container';
import { stackOf } from '#/core/navigation/stackOf';
import { GraphScope } from '#/core/server/GraphScope';
import { routes as signIn } from '#/sign-in/routes';

const rootRoutes = ['AuthLoading', 'roleScreen', 'loginScreen', 'registerDokterPribadiScreen', 'forgotpasswordScreen', 'Home', 'HomeDokter'];

// nearly all of the app: whoever has yet to sign in doesn't wait for it
const Home = lazy(async () => ({ default: (await import('./homes')).Home }));
const HomeDokter = lazy(async () => ({ default: (await import('./homes')).HomeDokter }));

/** They ask no GraphQL server, so they open before its client is loaded. */
const first = ['AuthLoading', 'roleScreen'];

const Root = stackOf(rootRoutes, { ...signIn, Home: () => Home, HomeDokter: () => HomeDokter }, {}, (name, screen) =>
  first.includes(name) ? (
    screen
  ) : (
    <Suspense>
      <GraphScope>{screen}</GraphScope>
    </Suspense>
  ),
);

const logRoute = () => console.log(navigation.getCurrentRoute()?.name);

export const RootNavigator = () => (
  <NavigationContainer ref={navigation} documentTitle={{ enabled: false }} onStateChange={logRoute}>
    <Root />
  </NavigationContainer>
);
