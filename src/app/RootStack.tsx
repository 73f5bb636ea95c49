import { type ComponentType, useEffect } from 'react';

import { PrintedPaper } from '#/core/device/PrintedPaper';
import { stackOf } from '#/core/navigation/stackOf';
import type { Load } from '#/core/navigation/types';
import { GraphScope } from '#/core/server/GraphScope';
import { signInRoutes } from '#/sign-in/routes';
import { SessionWatcher } from '#/sign-in/SessionWatcher';
import { KeptOrders } from '#/trainer/KeptOrders';

import { prepare } from './ahead';
import { doctorRoutes, outletRoutes } from './routes';

const signingIn = (load: Load) => {
  const SigningIn = (props: object) => {
    const Screen = load();
    return (
      <GraphScope>
        <Screen {...props} />
      </GraphScope>
    );
  };
  return () => SigningIn;
};

const home = (Screens: ComponentType, sells: boolean) => {
  const Home = () => {
    useEffect(() => prepare(sells), []);
    return (
      <GraphScope>
        <SessionWatcher>
          <Screens />
        </SessionWatcher>
        <KeptOrders />
        <PrintedPaper />
      </GraphScope>
    );
  };
  return () => Home;
};

// a home's screens lie over one another
const overlaid = { presentation: 'transparentModal' } as const;

export const RootStack = stackOf({
  ...signInRoutes,
  loginScreen: signingIn(signInRoutes.loginScreen),
  registerDokterPribadiScreen: signingIn(signInRoutes.registerDokterPribadiScreen),
  forgotpasswordScreen: signingIn(signInRoutes.forgotpasswordScreen),
  Home: home(stackOf(outletRoutes, overlaid), true),
  HomeDokter: home(stackOf(doctorRoutes, overlaid), false),
});
